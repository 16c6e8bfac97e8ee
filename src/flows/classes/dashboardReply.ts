import {
  WEB_SERVICE_RESPONSE_INVALID_COURSE_TYPE_OR_COURSE_TYPE_IS_EMPTY,
  WEB_SERVICE_RESPONSE_INVALID_XML,
  WEB_SERVICE_RESPONSE_SUCCESS,
} from '../../base/codes/replyStatus'
import { ShownFailure } from '../../base/failure'
import { DASHBOARD_FAILED_TO_DOWNLOAD_COURSES, DASHBOARD_FAILED_TO_LOAD_XML } from '../../base/text/messages'
import type { Reply } from '../../base/wire/reply'
import { CustomMessage } from '../../plugin/toast'
import { hndlWSResp, zippedReplyOptions } from '../../webservice/zip'

/** The toasts for refused dashboard requests, by status code. */
export const dashboardRefusals: Record<string, string> = {
  [WEB_SERVICE_RESPONSE_INVALID_COURSE_TYPE_OR_COURSE_TYPE_IS_EMPTY]: DASHBOARD_FAILED_TO_DOWNLOAD_COURSES,
  [WEB_SERVICE_RESPONSE_INVALID_XML]: DASHBOARD_FAILED_TO_LOAD_XML,
}

/**
 * Downloads and returns the zipped document of a dashboard reply. Returns undefined on failure, and the dashboard then
 * uses the stored data.
 */
export async function parseXmlAndDownloadZip(reply: Reply): Promise<Element | undefined> {
  const refusal = dashboardRefusals[reply.statusCode]
  if (refusal) CustomMessage(refusal)
  if (reply.statusCode !== WEB_SERVICE_RESPONSE_SUCCESS || !reply.zipFile) return undefined
  try {
    return await hndlWSResp(reply, zippedReplyOptions)
  } catch (error) {
    if (error instanceof ShownFailure) return undefined
    throw error
  }
}
