import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { xml } from '../../../base/wire/xml'
import { type Entry, isSet, presentEntries, requestEntries, requestStatus } from '../../../flows/assessments/requestLists'
import { paperStudentOf, sectionAttributes, wholeMaximumOf } from '../../../flows/assessments/sectionList'
import { toastedFailure } from '../../../plugin/toast'
import type { PaperStudent } from '../../../ui/marks/paperStudents'

export interface StudentTotal extends PaperStudent {
  studentId: string
  scheduleDetailId: string
  wholeMaximum: number
  /** The total is the sum of marks per question, and locked until the teacher gives those up. */
  isByQuestion: boolean
  isUnlocked: boolean
  /** The text of the score field. */
  typed: string
}

/** Fetches the chosen section's students with their total marks. Draws nothing. */
export const displayDetailedTestReport1 = async () => (await requestEntries(...studentsRequest())).map(studentTotalOf)

/** Returns the section's students and totals as the school has them by now, for a save that sends them all back. */
export const presentStudents = async () => (await presentEntries(...studentsRequest())).map(studentTotalOf)

function studentsRequest(): Parameters<typeof requestEntries> {
  const request = xml`<GetFASAForStudent><GetFASAForStudent ${sectionAttributes()} isQuestionWise="0"/></GetFASAForStudent>`
  return ['GetFASAAssessmentDetailsForStudents', request, 'studentWise']
}

const studentTotalOf = (entry: Entry): StudentTotal => ({
  ...paperStudentOf(entry),
  studentId: entry('studentId'),
  scheduleDetailId: entry('scheduleDetailId'),
  wholeMaximum: wholeMaximumOf(entry),
  isByQuestion: isSet(entry('questionAttempted')),
  isUnlocked: false,
  typed: entry('obtainedScore').trim(),
})

export const isChanged = ({ typed, score }: StudentTotal) => typed.trim() !== score

/** Sends the totals of a whole section: the school may take a missing one for none. Shows a toast and throws unless they are accepted. */
export async function sendWSOAForUpdateMrks(students: readonly StudentTotal[]): Promise<void> {
  const totals = students.filter(({ typed }) => typed.trim()).map(totalElement)
  const status = await requestStatus('UpdateFASAMarksStudentWise', xml`<UpdateFASAMarksStudentWise>${totals}</UpdateFASAMarksStudentWise>`)
  if (status !== 'S001') throw toastedFailure(SERVER_ERROR)
}

function totalElement(student: StudentTotal) {
  const { scheduleDetailId, scheduleUserId, wholeMaximum, typed, studentId } = student
  const clearsQuestions = student.isUnlocked && isChanged(student)
  const total = xml`scheduleDetailId="${scheduleDetailId}" scheduleUserId="${scheduleUserId}" maxScore="${wholeMaximum}" obtainedScore="${typed.trim()}"`
  return xml`<UpdateFASAMarksStudentWise ${total} userId="${studentId}" isClearQuestionWiseScore="${clearsQuestions ? 1 : 0}" teacherId="${store.get('UserID')}"/>`
}
