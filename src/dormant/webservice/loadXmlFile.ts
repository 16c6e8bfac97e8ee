import { messageOf } from '../../base/failure'
import { log } from '../../base/log'
import { ERROR_WEB_SERVICE_RESPONSE_EMPTY, ERROR_XHR_REQUEST_FAILED, failureLogLine, failureText } from '../../base/text/messages'
import { CustomMessage } from '../../plugin/toast'
import type { ReplyHandlers } from '../../webservice/olderRequests'
import { loadHTML } from './loadHTML'

/** Loads a text file, passes it to the dashboard's handler and returns it. Returns nothing if it is empty or cannot be loaded. */
export async function loadXmlFile(path: string, screenName: string, handlers: ReplyHandlers = {}): Promise<string | undefined> {
  const text = await loadHTML(path).catch(reportLoadFailure)
  if (text === '') console.info(ERROR_WEB_SERVICE_RESPONSE_EMPTY)
  if (!text) return undefined
  if (screenName !== 'coursecatalog') await handlers.handleDashboardResponse?.(text)
  return text
}

function reportLoadFailure(error: unknown): undefined {
  CustomMessage(failureText(ERROR_XHR_REQUEST_FAILED, messageOf(error)))
  log.error(failureLogLine(ERROR_XHR_REQUEST_FAILED, messageOf(error)))
}
