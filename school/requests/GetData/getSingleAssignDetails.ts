/*
 * Finds one schedule by its id, section and kind, and answers with a report that reportReply
 * builds for that schedule alone. A search without a match is answered with an empty zip reply
 * instead of a refusal.
 */
import { handler } from '../../handler'
import { reportReply } from '../../schedules/reportReplies'
import { schedulesOf } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { exactly, id, idOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child(
  'AssignDetails',
  attributes({
    userId: id,
    classSectionId: idOrNothing,
    scheduleUserId: exactly('0'),
    subjectId: id,
    scheduleId: id,
    type: exactly('Test', 'LearningResources'),
    appCode: exactly(''),
    topicId: exactly('0'),
  }),
)

/** The schedule that a notification is about. The app asks for one section after another, so it may well find nothing. */
export default handler({ reads, isZipRequired: 1 }, ({ userId, classSectionId, subjectId, scheduleId, type }, school) => {
  const kind = type === 'Test' ? 'test' : 'resource'
  const wanted = schedulesOf(school).find(each => each.id === scheduleId && each.sectionId === classSectionId && each.item.kind === kind)
  if (!wanted) return zip(xml``)
  // The filter compares object identity, so it lets through only the very object found above and
  // not a copy that has the same id.
  return reportReply(school, { teacherId: userId, sectionId: classSectionId, subjectId }, schedule => schedule === wanted)
})
