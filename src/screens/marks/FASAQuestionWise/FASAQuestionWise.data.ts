/*
 * Fetches one student's questions with their marks, and sends back the marks of one question at a
 * time. Both requests take the student from store keys that must be set before this page opens, as
 * evaluateQuestionWise of the EvaluateStudents page does.
 */
import { store } from '../../../base/store/store'
import { textFromBase64 } from '../../../base/text/base64'
import { SERVER_ERROR } from '../../../base/text/messages'
import { xml } from '../../../base/wire/xml'
import { isSet, requestLists, requestStatus } from '../../../flows/assessments/requestLists'
import { wholeMaximumOf } from '../../../flows/assessments/sectionList'
import { toastedFailure } from '../../../plugin/toast'

export interface PaperQuestion {
  id: string
  scheduleUserId: string
  markup: string
  maximum: number
  /** What the school has accepted; empty without a mark. */
  marks: string
}

/**
 * The attempted flag decides whether a mark exists, not the score: a question with a score of 0
 * but no attempt gets empty marks, while an attempted one keeps its 0. Question text that yields
 * nothing when decoded becomes an empty string.
 */
export async function getFASAAssessmentDetailsQuestionWise(): Promise<PaperQuestion[]> {
  const student = xml`studentId="${store.get('evaluateStudentID')}" scheduleUserId="${store.get('evaluateScheduleUserId')}"`
  const request = xml`<GetFASAQuestionWise><GetFASAQuestionWise ${student}/></GetFASAQuestionWise>`
  const list = await requestLists('GetFASAAssessmentDetailsQuestionwise', request)
  return list('questionWise').map(entry => ({
    id: entry('questionId'),
    scheduleUserId: entry('scheduleUserId'),
    markup: textFromBase64(entry('questionText')) ?? '',
    maximum: wholeMaximumOf(entry),
    marks: isSet(entry('attempted')) ? entry('obtainedScore') : '',
  }))
}

/** Sends one question's marks. Shows a toast and throws unless they are accepted; a reply without a status accepts them. */
export async function updateFASAMarksQuestionWise({ id, scheduleUserId, maximum }: PaperQuestion, marks: string): Promise<void> {
  const student = xml`studentId="${store.get('evaluateStudentID')}" userId="${store.get('UserID')}" scheduleUserId="${scheduleUserId}"`
  // The marks go out as given and count as an attempt, so the caller must have checked them
  // against the maximum.
  const mark = xml`<UpdateFASAMarksQuestionWise ${student} questionId="${id}" obtainedScore="${marks}" maxMarks="${maximum}" attempted="1"/>`
  const status = await requestStatus('UpdateFASAMarksQuestionWise', xml`<UpdateFASAMarksQuestionWise>${mark}</UpdateFASAMarksQuestionWise>`)
  if ((status ?? 'S001') !== 'S001') throw toastedFailure(SERVER_ERROR)
}
