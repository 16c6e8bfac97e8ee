import { wireIdOf } from '../../assigning/sectionSchedules'
import { handler } from '../../handler'
import { readSchoolTime } from '../../platformTime'
import { Refusal } from '../../Refusal'
import { saveSchedule, schedulesOf } from '../../schedules/scheduleStore'
import { attributes, children } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id, publishTime } from '../../soap/values'

const reads = children('PublishPlacementTest', attributes({ sectionId: id, scheduleDetailId: id, publishDate: publishTime }))

/** Sets when each section gets its report. Changes nothing if a date lies before the end of its schedule. */
export default handler({ reads, isZipRequired: 0 }, (sections, school) => {
  const changed = sections.map(({ sectionId, scheduleDetailId, publishDate }) => {
    const schedule = schedulesOf(school).find(each => each.id === scheduleDetailId && wireIdOf({ id: each.sectionId }) === sectionId)
    if (!schedule) throw new Refusal('The section has no schedule of this id')
    return { ...schedule, publishedOn: readSchoolTime(publishDate, 'dayFirst') }
  })
  if (changed.some(({ publishedOn, end }) => publishedOn < end)) return json({ statusCode: 'E001' })
  for (const schedule of changed) saveSchedule(school, schedule)
  return json({ statusCode: 'S001' })
})
