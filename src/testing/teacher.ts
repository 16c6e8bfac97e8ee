import type { Row } from '../base/schema/schema'
import { soapEndpoint } from '../base/wire/serverAddress'
import { type NativeCallbacks, nativeCallbackNames } from '../plugin/callbacks'
import { encryptSenData } from '../plugin/encryption'
import { setServiceAndUserDetails, setUserLoginDetails } from '../plugin/storedValues'
import { fillTables } from './device'

/** Signs a teacher of the demo school in, without going through the pages. */
export async function signInTeacher(loginName = 'teacher', UserID = '501', details: Partial<Row<'UserDetails'>> = {}): Promise<void> {
  const [UserName = '', Password = ''] = await encryptSenData([loginName, loginName])
  await fillTables({
    UserDetails: [{ ...details, UserID, UserName, Password }],
    UserActivity: [{ UserID: Number(UserID), LastActivityTime: '1000' }],
  })
  await setUserLoginDetails(UserID, true)
  await setServiceAndUserDetails({
    method: 'GetData',
    endpoint: soapEndpoint(),
    parameterName: 'XmlInputText',
    userId: UserID,
    organizationId: '7',
  })
}

type Report = [name: keyof NativeCallbacks, ...values: unknown[]]

/** Shows a stub page that records the device's callbacks. */
export function listeningPage(): Report[] {
  const frame = document.createElement('iframe')
  frame.className = 'screen'
  document.body.replaceChildren(frame)
  const reports: Report[] = []
  for (const name of nativeCallbackNames) {
    Object.assign(frame.contentWindow ?? {}, { [name]: (...values: unknown[]) => reports.push([name, ...values]) })
  }
  return reports
}
