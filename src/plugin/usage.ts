import { native } from './bridge'

interface UsageTracking {
  upload(args: [userId: string, organizationId: string]): Promise<void>
}

declare module './services' {
  interface Services {
    UsageTracking: UsageTracking
  }
}

/** Starts uploading the closed usage records. The upload continues across page changes. */
export const uploadUsage = (userId: string, organizationId: string) => native('UsageTracking', 'upload', [userId, organizationId])
