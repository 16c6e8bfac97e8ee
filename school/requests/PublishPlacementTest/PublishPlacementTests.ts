import { wireIdOf } from '../../assigning/sectionSchedules'
import { handler } from '../../handler'
import { readSchoolTime } from '../../platformTime'
import { Refusal } from '../../Refusal'
import { saveSchedule, schedulesOf } from '../../schedules/scheduleStore'
import { attributes, children } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id, publishTime } from '../../soap/values'
import type { Schedule } from '../../world/types/scheduleTypes'

const reads = children('PublishPlacementTest', attributes({ sectionId: id, scheduleDetailId: id, publishDate: publishTime }))

/**
 * Sets when each section gets its report. A section of the test that is left out loses its date. Changes nothing if a new date lies
 * before the end of its schedule.
 */
export default handler({ reads, isZipRequired: 0 }, (sections, school) => {
  const schedules = schedulesOf(school)
  const listed = sections.map(({ sectionId, scheduleDetailId, publishDate }) => {
    const schedule = schedules.find(each => each.id === scheduleDetailId && wireIdOf({ id: each.sectionId }) === sectionId)
    if (!schedule) throw new Refusal('The section has no schedule of this id')
    return { schedule, publishedOn: readSchoolTime(publishDate, 'dayFirst') }
  })
  if (listed.some(({ schedule, publishedOn }) => publishedOn !== schedule.publishedOn && publishedOn < schedule.end))
    return json({ statusCode: 'E001' })
  const isOfListedTest = ({ item }: Schedule) => listed.some(({ schedule }) => schedule.item.assetId === item.assetId)
  for (const schedule of schedules.filter(isOfListedTest))
    saveSchedule(school, { ...schedule, publishedOn: listed.find(each => each.schedule === schedule)?.publishedOn })
  return json({ statusCode: 'S001' })
})
