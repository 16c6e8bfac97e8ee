import { native } from './bridge'

export interface UsageTracking {
  upload(args: [userId: string, organizationId: string]): Promise<void>
}

/** Starts to send the closed records of use; it goes on while screens change. */
export const uploadUsage = (userId: string, organizationId: string) => native('UsageTracking', 'upload', [userId, organizationId])
