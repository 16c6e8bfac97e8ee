import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { xml } from '../../../base/wire/xml'
import { isSet, requestStatus } from '../../../flows/assessments/requestLists'
import { paperStudentOf, requestStudents, sectionAttributes, wholeMaximumOf } from '../../../flows/assessments/sectionList'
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
export async function displayDetailedTestReport1(): Promise<StudentTotal[]> {
  const request = xml`<GetFASAForStudent><GetFASAForStudent ${sectionAttributes()} isQuestionWise="0"/></GetFASAForStudent>`
  const entries = await requestStudents('GetFASAAssessmentDetailsForStudents', request, 'studentWise')
  return entries.map(entry => ({
    ...paperStudentOf(entry),
    studentId: entry('studentId'),
    scheduleDetailId: entry('scheduleDetailId'),
    wholeMaximum: wholeMaximumOf(entry),
    isByQuestion: isSet(entry('questionAttempted')),
    isUnlocked: false,
    typed: entry('obtainedScore').trim(),
  }))
}

/** Sends the totals of these students. Shows a toast and throws unless they are accepted. */
export async function sendWSOAForUpdateMrks(students: readonly StudentTotal[]): Promise<void> {
  const totals = xml`<UpdateFASAMarksStudentWise>${students.map(totalElement)}</UpdateFASAMarksStudentWise>`
  const status = await requestStatus('UpdateFASAMarksStudentWise', totals)
  if (status !== 'S001') throw toastedFailure(SERVER_ERROR)
}

function totalElement({ scheduleDetailId, scheduleUserId, wholeMaximum, typed, studentId, isUnlocked }: StudentTotal) {
  const total = xml`scheduleDetailId="${scheduleDetailId}" scheduleUserId="${scheduleUserId}" maxScore="${wholeMaximum}" obtainedScore="${typed.trim()}"`
  return xml`<UpdateFASAMarksStudentWise ${total} userId="${studentId}" isClearQuestionWiseScore="${isUnlocked ? 1 : 0}" teacherId="${store.get('UserID')}"/>`
}
