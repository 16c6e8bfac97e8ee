import { ShownFailure } from '../../base/failure'
import { waitingStudentIds } from '../../base/marks/waiting'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { CustomMessage } from '../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, RefusedReply, zippedReplyOptions } from '../../webservice/zip'
import type { Course } from './readReports'
import { reportRequest, type Wanted } from './reportRequests'
import { storeReportReply } from './storeReportReply'

interface Messages {
  /** The toast for a request that got no answer, in place of the usual one. */
  exceptionMessage?: string
  /** The toast for a request that the school refuses, which is otherwise silent. */
  refusalMessage?: string
  /** Toasts for particular refusals, by status code. They take precedence over `refusalMessage`. */
  refusalsByStatus?: Record<string, string>
}

/**
 * Fetches the signed-in teacher's schedules of a class section and subject, and stores them. Returns false after a failure,
 * which leaves the tables as they were: the caller draws from them either way.
 */
export async function fetchSchedules(
  { classSectionId, subjectId }: Omit<Course, 'userId'>,
  wanted: Wanted,
  { exceptionMessage, refusalMessage, refusalsByStatus = {} }: Messages = {},
): Promise<boolean> {
  const course = { userId: store.get('UserID'), classSectionId, subjectId }
  try {
    // The uploader may deliver these students' marks while the reply, with their older ones, is on its way.
    const waiting = await selectRecords<{ id: string }>(waitingStudentIds)
    const reply = await sendGeneralWebServiceRequest(reportRequest(course, wanted))
    const content = await hndlWSResp(reply, { ...zippedReplyOptions, exceptionMessage })
    await storeReportReply(
      content,
      course,
      wanted,
      waiting.map(({ id }) => id),
    )
    return true
  } catch (error) {
    if (!(error instanceof ShownFailure || error instanceof RefusedReply)) throw error
    const message = error instanceof RefusedReply && (refusalsByStatus[error.reply.statusCode] ?? refusalMessage)
    if (message) CustomMessage(message)
    return false
  }
}
