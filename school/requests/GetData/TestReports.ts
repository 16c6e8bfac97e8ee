import { handler } from '../../handler'
import { allSchedules, courseIn, reportReply } from '../../schedules/reportReplies'
import { attributes, child } from '../../soap/readers'
import { id, optional } from '../../soap/values'

/**
 * The schedule id may be left out. The filter then compares each id with itself, so every test of
 * the course passes.
 */
const reads = child('TestReport', attributes({ ...allSchedules, scheduleId: optional(id) }))

/** All tests of a course, or one. */
export default handler({ reads }, (asked, school) =>
  reportReply(school, courseIn(asked), ({ id, item }) => item.kind === 'test' && id === (asked.scheduleId ?? id)),
)
