import { native } from './bridge'

interface UsageTracking {
  upload(args: [userId: string, organizationId: string]): Promise<void>
  uploadContentUsage(args: [userId: string, classSectionId: string]): Promise<void>
}

declare module './services' {
  interface Services {
    UsageTracking: UsageTracking
  }
}

/** Starts uploading the closed usage records. The upload continues across page changes. */
export const uploadUsage = (userId: string, organizationId: string) => native('UsageTracking', 'upload', [userId, organizationId])

/** Uploads for how long resources and books were open. `classSectionId` is reported for the subjects that it has. */
export const uploadContentUsage = (userId: string, classSectionId: string) =>
  native('UsageTracking', 'uploadContentUsage', [userId, classSectionId])
