import { WEB_SERVICE_RESPONSE_SUCCESS } from '../codes/replyStatus'
import { FAILEDSTUDENTS, PASSEDSTUDENTS } from '../codes/submissionStates'
import { attributeOf, elementsOf, xml } from '../wire/xml'

export interface QuestionMark {
  questionId: string
  /** Sent as typed. */
  marks: string
}

/** Builds the request that stores the teacher's marks for questions of one attempt. */
export const userResponsesRequest = (scheduleUserId: string, marks: readonly QuestionMark[]) =>
  xml`<UserResponses>${marks.map(
    ({ questionId, marks }) =>
      xml`<UserResponse QID='${questionId}' ObtainedMarks='${marks}' ScheduleUserId='${scheduleUserId}'></UserResponse>`,
  )}</UserResponses>`

/** Reads which questions of an attempt the reply confirms, and the result that the school has worked out. */
export function readUserResponses(scheduleUserId: string, content: Element) {
  const confirmed = elementsOf(content, 'UserResponse').filter(
    element =>
      element.textContent.trim() === WEB_SERVICE_RESPONSE_SUCCESS && ['', scheduleUserId].includes(attributeOf(element, 'ScheduleUserId')),
  )
  // The result stands on each response or only on the test around them, depending on the request.
  const last = confirmed.at(-1)
  const result = [last, last?.parentElement].map(element => element && attributeOf(element, 'ResultStat')).find(Boolean)
  return {
    isAccepted: (questionId: string) => confirmed.some(element => attributeOf(element, 'QID') === questionId),
    result: result === 'Fail' ? FAILEDSTUDENTS : PASSEDSTUDENTS,
  }
}
