// The older header's one request for notifications, alerts and tasks.
import { store } from '../../../base/store/store'
import { DASHBOARD_FAILED_TO_LOAD_XML, ERROR_PARSING_XML_FAILED, ERROR_USERID_EMPTY, failureText } from '../../../base/text/messages'
import { formatDeviceDate } from '../../../base/time/dates'
import type { Reply } from '../../../base/wire/reply'
import { textOf, xml } from '../../../base/wire/xml'
import { networkCheck } from '../../../plugin/network'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, previewPackageOptions } from '../../../webservice/zip'
import type { HeaderRefresh } from './headerRefresh'
import { readAppHeaderXmlFileData } from './headerRows'

/** Fetches and stores what is new. Without a network it only refreshes the buttons. */
export async function callAppHeaderWebService(
  userId: string,
  heldAssetIds: string,
  alertsSince: string,
  tasksSince: string,
  refresh: HeaderRefresh,
): Promise<void> {
  // This return comes before the two times are stored, so an offline call does not move them.
  if (!(await networkCheck())) return refresh.assignPopupsToAllHeaders()
  const now = formatDeviceDate(Date.now(), 'M/d/yyyy H:m:s')
  // Both times are stored before the request goes out, whatever its outcome. The request itself
  // carries `alertsSince` and `tasksSince` as the caller passed them, not these new values.
  store.set('alertDateTimeInvokeWebservice', now)
  store.set('taskToDodateTimeInvokeWebservice', now)
  const held = xml`<User><UserID>${userId}</UserID><ExistingAssetIDs>${heldAssetIds}</ExistingAssetIDs></User>`
  const since = (time: string) => xml`<User><UserID>${userId}</UserID><LastRetrievedDateTime>${time}</LastRetrievedDateTime></User>`
  const request = xml`<Notification>${held}</Notification><Alerts>${since(alertsSince)}</Alerts><TaskToDo>${since(tasksSince)}</TaskToDo>`
  await handleAppHeaderUserResponse(await sendGeneralWebServiceRequest(request, { method: 'GetData' }), refresh)
}

/** The reply has a status for each section and none of its own. One success is enough to read the whole zip. */
async function handleAppHeaderUserResponse(reply: Reply, refresh: HeaderRefresh): Promise<void> {
  // The reply's prefix is `Alert`, although the request's element is `Alerts`.
  const sections = ['Notification', 'Alert', 'TaskToDo'].map(section => ({
    code: textOf(reply.document, `${section}StatusCode`),
    message: textOf(reply.document, `${section}StatusMessage`),
  }))
  const withCode = (wanted: string) => sections.find(({ code }) => code === wanted)
  // An empty code in one section outranks success in the others: S001, '', S001 throws here. This
  // check therefore has to stay before the search for a success.
  if (withCode('')) throw toastedFailure(failureText(ERROR_PARSING_XML_FAILED, reply.exception || 'A status is missing.'))
  const success = withCode('S001')
  // The two error codes count only if no section succeeded, and E007 is looked for first. With
  // E006, E001, E006 the second check throws. Codes that neither check knows fall through to the
  // return below.
  if (!success && withCode('E007')) throw toastedFailure(ERROR_USERID_EMPTY)
  if (!success && withCode('E001')) throw toastedFailure(DASHBOARD_FAILED_TO_LOAD_XML)
  const zipFile = textOf(reply.document, 'ZipFile')
  if (!success?.message || !zipFile) return
  // The reply has no overall status, so the copy handed on is given 'S001' along with the zip
  // found above.
  await readAppHeaderXmlFileData(await hndlWSResp({ ...reply, statusCode: 'S001', zipFile }, previewPackageOptions), refresh)
}
