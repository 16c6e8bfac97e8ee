import { native } from './bridge'

export type SyncCategory = 'SUBJECT_DETAILS' | 'LEARNING_TOOL' | 'CONTANCT_DETAILS' | 'NOTIFICATION_COUNT' | 'DISCLAIMER'

/** The device's own synchronisation with the school. It goes on while screens change, and reports by name (callbacks.ts). */
interface Synchronisation {
  Sync(args: SyncArgs): Promise<void>
  getDownloadedSubjectStatus(args: [classId: string]): Promise<void>
  stopServerSyncService(args: []): Promise<void>
}

declare module './services' {
  interface DownloaderService extends Synchronisation {}
}

export type SyncArgs = [categories: readonly SyncCategory[] | readonly ['All'], isCallBackRequired?: 0 | 1, isAppInit?: 1]

/**
 * Starts a synchronisation, or joins the one that runs. "All" also brings the content of downloaded classes up to date.
 * With `isCallBackRequired` 0 nobody hears of it; `isAppInit` marks the first one after a sign-in.
 */
export const sync = (...args: SyncArgs) => native('Downloader', 'Sync', args)

/** Starts to download the content of every subject of a class, or goes on where an earlier download stopped. */
export const getDownloadedSubjectDetails = (classId: string) => native('Downloader', 'getDownloadedSubjectStatus', [classId])

/** Stops the download of a class. What has been downloaded stays. */
export const cancelSubjectDownload = () => native('Downloader', 'stopServerSyncService', [])
