import { native } from './bridge'

interface UsageTracking {
  upload(args: [userId: string, organizationId: string]): Promise<void>
}

declare module './services' {
  interface Services {
    UsageTracking: UsageTracking
  }
}

/** Starts to send the closed records of use; it goes on while screens change. */
export const uploadUsage = (userId: string, organizationId: string) => native('UsageTracking', 'upload', [userId, organizationId])
