/*
 * Gives a submitted attempt back to its student by storing the teacher's remarks and a new end
 * inside that attempt. The entry is looked up and its state checked before anything is changed. An
 * unknown entry, a wrong state and a past end all bring the same code.
 */
import { handler } from '../../handler'
import { readSchoolTime } from '../../platformTime'
import { stateOf, submissionOf } from '../../schedules/progress'
import { changeEntry, findEntry } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { anything, exactly, id, padded, scheduleTime } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child(
  'AssignmentReject',
  attributes({
    ScheduleUserId: padded(id),
    IsRejection: exactly('1'),
    IsMark: exactly('1'),
    ExtendedDate: padded(scheduleTime),
    Remarks: padded(anything),
  }),
)

const outcome = (status: string) => inline(xml`<Rejections><Assignment Status="${status}"/></Rejections>`)

/** Sends an unmarked assignment back to its student, with a new end. */
export default handler({ reads }, ({ ScheduleUserId, ExtendedDate, Remarks }, school) => {
  const found = findEntry(school, ScheduleUserId)
  const rejection = { remarks: Remarks, newEnd: readSchoolTime(ExtendedDate) }
  // An unknown entry fails the kind test too, so `found` is set from here on. A new end equal to
  // the school's present time is already too early.
  if (found?.schedule.item.kind !== 'assignment' || rejection.newEnd <= school.now) return outcome('E001')
  const { schedule, entry } = found
  if (stateOf(schedule.item, entry, school.now) !== 'unmarked') return outcome('E001')
  const submission = submissionOf(entry, school.now)
  // The attempt is matched by object identity, so `submissionOf` has to return an element of
  // `entry.attempts` and not a copy. The other attempts stay as they are, while the entry's grades
  // are emptied.
  changeEntry(school, found, { attempts: entry.attempts.map(each => (each === submission ? { ...each, rejection } : each)), grades: {} })
  return outcome('MA001')
})
