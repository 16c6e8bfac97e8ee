import { vi } from 'vitest'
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

/** Lets every request whose body holds `text` fail in this way, until the returned mock is restored. */
export function failRequests(text: string, fail: () => Response) {
  const realFetch = window.fetch
  return vi
    .spyOn(window, 'fetch')
    .mockImplementation(async (...request) => (String(request[1]?.body).includes(text) ? fail() : realFetch(...request)))
}

export const SERVER_FAILS = () => new Response('', { status: 500 })
export function CONNECTION_FAILS(): never {
  throw new TypeError('Failed to fetch')
}
