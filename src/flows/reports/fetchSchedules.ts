import { isForOneResource, reportRequest, type Wanted } from '../../base/marks/reportRequests'
import { store } from '../../base/store/store'
import { ExecArrOfQrys } from '../../database/access'
import { calcTimeTaken } from '../../plugin/timingLog'
import { CustomMessage } from '../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { cancelNatAsyncWebService } from '../../webservice/transport'
import { hndlWSResp, isRequestFailure, RefusedReply, zippedReplyOptions } from '../../webservice/zip'
import type { Course } from './readReports'
import { forgetAcceptedMarks } from './reportStatements'
import { storeReportReply } from './storeReportReply'

export interface Messages {
  /** The toast for a request that got no answer, in place of the usual one. */
  exceptionMessage?: string
  /** The toast for a request that the school refuses, which is otherwise silent. */
  refusalMessage?: string
  /** Toasts for particular refusals, by status code. They take precedence over `refusalMessage`. */
  refusalsByStatus?: Record<string, string>
  /** Shows no toast for a failure: the teacher has not asked for it. */
  isInBackground?: boolean
}

let pendingRequests = 0

// A page that closes would lose the reply. Stopped, it leaves a slow line to the next page, which asks for its own.
const requestKey = crypto.randomUUID()
addEventListener('pagehide', () => cancelNatAsyncWebService(requestKey))

/**
 * Fetches the signed-in teacher's schedules of a class section and subject, and stores them. Returns false after a failure,
 * which leaves the tables as they were: the caller draws from them either way.
 */
export async function fetchSchedules(
  { classSectionId, subjectId }: Omit<Course, 'userId'>,
  wanted: Wanted,
  { exceptionMessage, refusalMessage, refusalsByStatus = {}, isInBackground }: Messages = {},
): Promise<boolean> {
  const course = { userId: store.get('UserID'), classSectionId, subjectId }
  pendingRequests += 1
  try {
    // While an earlier request is pending, its reply may be older than marks accepted since, so these stay protected from it.
    if (pendingRequests === 1) await ExecArrOfQrys(forgetAcceptedMarks())
    const logStage = stageTimer(wanted)
    const reply = await sendGeneralWebServiceRequest(reportRequest(course, wanted), {
      requestKey,
      ...(isForOneResource(wanted) && { isZipRequired: 1 }),
    })
    logStage('wsresp')
    const content = await hndlWSResp(reply, { ...zippedReplyOptions, requestKey, exceptionMessage, isInBackground })
    logStage('downld')
    await storeReportReply(content, course, wanted, { sparesAccepted: true })
    logStage('dbins')
    return true
  } catch (error) {
    if (!isRequestFailure(error)) throw error
    const message = error instanceof RefusedReply && (refusalsByStatus[error.reply.statusCode] ?? refusalMessage)
    if (message) CustomMessage(message)
    return false
  } finally {
    pendingRequests -= 1
  }
}

const reportNames = { test: 'TestReport', assignment: 'AssignmentReport', labActivity: 'LabActivityReport', lesson: 'LessonReport' }

/** Returns a function that writes a stage's time, counted from now, to the timing log. Only whole reports are timed. */
function stageTimer(wanted: Wanted): (stage: string) => void {
  const start = Date.now()
  return stage => {
    if (wanted.extent === 'all') calcTimeTaken(`${reportNames[wanted.kind]}-${stage}`, start)
  }
}
