import { native } from './bridge'

interface PushMessaging {
  getToken(args: []): Promise<string>
}

declare module './services' {
  interface Services {
    PushMessaging: PushMessaging
  }
}

/** The address under which a push service reaches this device. Rejects where there is none. */
export const getPushToken = () => native('PushMessaging', 'getToken', [])
