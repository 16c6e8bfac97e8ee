import { TEST_REVERSESYNC_WEB_SERVICE_METHOD, WEB_SERVICE_CALLER_GET_SERVER_TIME, WEB_SERVICE_METHOD } from '../base/codes/serverMethods'
import { isIos } from '../base/settings/settings'
import { ERROR_NETWORK_NOT_AVAILABLE, ERROR_WEB_SERVICE_RESPONSE_EMPTY } from '../base/text/messages'
import type { Parameter } from '../base/wire/envelope'
import { networkCheck } from '../plugin/network'
import { postFromPage } from './pageTransport'
import { type RequestForm, sendInForm } from './transport'

// The older way to send a request: the page posts it, and the name of the calling screen selects the handler of the reply.

type HandlerName = 'handleAuthenticateUserResponse' | 'handleDashboardResponse' | 'handleAppHeaderUserResponse' | 'handleTestPageResponse'

/** The reply handlers that the calling page has. Each gets the reply's text. */
export type ReplyHandlers = Partial<Record<HandlerName, (text: string) => unknown>>

/** A reply or failure that matches no route is dropped. */
type Route = readonly [screenName: string, method: string, onReply: HandlerName, onFailure?: HandlerName]

const routes: readonly Route[] = [
  ['login', WEB_SERVICE_METHOD, 'handleAuthenticateUserResponse'],
  ['managefiles', WEB_SERVICE_METHOD, 'handleAuthenticateUserResponse'],
  ['dashboard', WEB_SERVICE_METHOD, 'handleDashboardResponse'],
  ['appheader', WEB_SERVICE_METHOD, 'handleAppHeaderUserResponse'],
]

const reverseSyncRoutes: readonly Route[] = [
  ['PYMASSIGNREVERSESYNC', WEB_SERVICE_METHOD, 'handleAuthenticateUserResponse', 'handleAuthenticateUserResponse'],
  ['PYMACTIVITYREVERSESYNC', WEB_SERVICE_METHOD, 'handleAuthenticateUserResponse', 'handleAuthenticateUserResponse'],
  ['testReverseSync', TEST_REVERSESYNC_WEB_SERVICE_METHOD, 'handleTestPageResponse'],
]

const dispatchingRequest =
  (form: RequestForm, table: readonly Route[]) =>
  async (method: string, parameters: readonly Parameter[], screenName: string, handlers: ReplyHandlers = {}): Promise<void> => {
    const { responseCode, response } = await sendInForm(form, method, parameters)
    if (responseCode && !response) console.info(ERROR_WEB_SERVICE_RESPONSE_EMPTY)
    const [, , onReply, onFailure] = table.find(route => route[0] === screenName && route[1] === method) ?? []
    const handler = response ? onReply : onFailure
    if (handler) await handlers[handler]?.(response || ERROR_NETWORK_NOT_AVAILABLE)
  }

/** Sends a request and resolves once its handler has run. Any status with a body counts as a reply, which is passed on unchanged. */
export const invokeWebService = dispatchingRequest({ omitsTime: true, send: postFromPage }, routes)

/** Like `invokeWebService`, without an element around the parameters: the form for uploads of offline work. Not used by the app. */
export const invokePymWebService = dispatchingRequest({ wrapper: '', omitsTime: true, send: postFromPage }, reverseSyncRoutes)

/** The request with which the older scheduling pages open on Android. Its reply is dropped, so the server clock stays as it is. */
export async function sendServerTimeRequest(): Promise<void> {
  if (isIos() || !(await networkCheck())) return
  await invokeWebService(WEB_SERVICE_CALLER_GET_SERVER_TIME, [], WEB_SERVICE_CALLER_GET_SERVER_TIME)
}
