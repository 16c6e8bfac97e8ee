import { native } from './bridge'

export interface PushMessaging {
  getToken(args: []): Promise<string>
}

/** The address under which a push service reaches this device. Rejects where there is none. */
export const getPushToken = () => native('PushMessaging', 'getToken', [])
