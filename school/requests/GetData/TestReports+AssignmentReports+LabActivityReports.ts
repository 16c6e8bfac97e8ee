/*
 * Answers a request for three reports with a single one, which covers every kind of schedule but
 * lessons. The three parts must agree, because only the first is used to find the course and the
 * days.
 */
import { handler } from '../../handler'
import { DAY } from '../../platformTime'
import { Refusal } from '../../Refusal'
import { isPending } from '../../schedules/progress'
import { courseIn, pendingSchedules, reportReply } from '../../schedules/reportReplies'
import { attributes, child, elements } from '../../soap/readers'

const reads = elements({
  TestReports: child('TestReport', attributes(pendingSchedules)),
  AssignmentReports: child('AssignmentReport', attributes(pendingSchedules)),
  LabActivityReports: child('LabActivityReport', attributes(pendingSchedules)),
})

/** The pending schedules that began in the last days or will begin. Resources come along unasked. */
export default handler({ reads }, (asked, school) => {
  // Objects are never equal in a set, so their JSON text is compared. More than one distinct text
  // means that the parts differ.
  if (new Set(Object.values(asked).map(each => JSON.stringify(each))).size > 1)
    throw new Refusal('The three reports are to name one course')
  // With a count of 7, schedules that began up to seven days ago pass. There is no upper limit,
  // which lets future ones in.
  const earliest = school.now - Number(asked.TestReports.DaysCount) * DAY
  return reportReply(
    school,
    courseIn(asked.TestReports),
    schedule => schedule.item.kind !== 'lesson' && schedule.start >= earliest && isPending(schedule, school.now),
  )
})
