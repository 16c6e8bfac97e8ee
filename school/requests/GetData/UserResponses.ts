/*
 * Works in two passes: first each mark is checked and saved, then the reply is built, grouped by
 * schedule entry. The order matters, because whether a student has passed is to be judged with all
 * new marks in place.
 */
import { handler, type School } from '../../handler'
import { hasPassed } from '../../schedules/progress'
import { changeEntry, findEntry } from '../../schedules/scheduleStore'
import { attributes, children } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { decimal, id } from '../../soap/values'
import { xml } from '../../soap/xml'

const readsMark = attributes({ QID: id, ObtainedMarks: decimal, ScheduleUserId: id })

type Mark = ReturnType<typeof readsMark>

/** Saves the teacher's marks for questions. Each mark is accepted or refused alone, inside a successful reply. */
export default handler({ reads: children('UserResponse', readsMark), isZipRequired: [1, undefined] }, (marks, school) => {
  // The filter saves as it goes. It keeps the mark objects themselves, so two marks for the same
  // question are still told apart in the reply.
  const accepted = marks.filter(mark => save(school, mark))
  const tests = [...new Set(marks.map(mark => mark.ScheduleUserId))].map(entryId => {
    // The entry is read afresh after saving. One that does not exist is reported as Fail.
    const found = findEntry(school, entryId)
    const result = found && hasPassed(found.schedule.item, found.entry, school.now) ? 'Pass' : 'Fail'
    const response = (mark: Mark) =>
      xml`<UserResponse QID="${mark.QID}" ScheduleUserId="${entryId}" ResultStat="${result}" SubmittedStatus="2">${accepted.includes(mark) ? 'S001' : 'E001'}</UserResponse>`
    return xml`<Test ScheduleUserID="${entryId}" ResultStat="${result}">${marks.filter(mark => mark.ScheduleUserId === entryId).map(response)}</Test>`
  })
  return zip(xml`${tests}`)
})

/** Returns whether the mark was saved. */
function save(school: School, { QID, ObtainedMarks, ScheduleUserId }: Mark): boolean {
  const found = findEntry(school, ScheduleUserId)
  if (found?.schedule.item.kind !== 'test') return false
  const question = found.schedule.item.questions.find(({ id }) => id === QID)
  const marks = Number(ObtainedMarks)
  // The school can refuse a whole entry or one question of it: for question 12 of entry 500 the
  // keys are 500 and 500/12.
  const isRefused = [ScheduleUserId, `${ScheduleUserId}/${QID}`].some(key => school.refusedEntries.includes(key))
  // Both 0 and the maximum are allowed. An unknown question fails here as well.
  if (isRefused || !question?.isMarkedByTeacher || marks < 0 || marks > question.maximum) return false
  // Earlier marks are copied along, and a second mark for the same question replaces the first.
  changeEntry(school, found, { questionMarks: { ...found.entry.questionMarks, [QID]: marks } })
  return true
}
