import { native } from './bridge'

interface PushMessaging {
  getToken(args: []): Promise<string>
}

declare module './services' {
  interface Services {
    PushMessaging: PushMessaging
  }
}

/** Returns this device's push token. Rejects if there is none. */
export const getPushToken = () => native('PushMessaging', 'getToken', [])
