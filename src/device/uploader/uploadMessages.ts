/*
 * Turns the outcomes of an upload into the texts that `uploadSchedules` shows as toasts. Being
 * signed out or having no students ends it early with a single message; otherwise failed and
 * waiting students add one message per group.
 */
import { EVALUATIONS_UPLOADED, noOwnEvaluations } from '../../base/marks/editRemarks'
import type { WaitingStudent } from '../../base/marks/waitingStudentsQuery'
import { ERROR_NETWORK_NOT_AVAILABLE, SERVER_ERROR } from '../../base/text/messages'
import { nameList } from '../../base/text/nameList'
import { ASCIIToString } from '../../base/text/text'
import type { UploadOutcomes } from '../../plugin/reviewUploader'
import { signedInTeacher } from '../sync/account'

/** Returns what to tell the teacher at the end of an upload that she started. Refused students have been named by then. */
export async function uploadMessages(students: readonly WaitingStudent[], outcomes: UploadOutcomes): Promise<string[]> {
  // Must come first: without a teacher the list of students is empty too, and the next line would
  // answer instead.
  if (!(await signedInTeacher())) return ['You are signed out. Sign in again to upload your evaluations.']
  if (!students.length) return [noOwnEvaluations('upload')]
  const named = (outcome: UploadOutcomes[string]) =>
    students.filter(({ scheduleUserId }) => outcomes[scheduleUserId] === outcome).map(({ fullName }) => ASCIIToString(fullName))
  const failed = named('failed')
  const messages = [
    ...(failed.length ? [`${nameList(failed)}: ${SERVER_ERROR}`] : []),
    ...(named('waiting').length ? [ERROR_NETWORK_NOT_AVAILABLE] : []),
  ]
  // With refusals alone the list stays empty, so one refused and two accepted students bring no
  // message of success.
  return messages.length || named('refused').length ? messages : [EVALUATIONS_UPLOADED]
}
