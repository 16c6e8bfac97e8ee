import { native } from './bridge'

export type SyncCategory = 'SUBJECT_DETAILS' | 'LEARNING_TOOL' | 'CONTANCT_DETAILS' | 'NOTIFICATION_COUNT' | 'DISCLAIMER'

/** The device's synchronisation with the school. It continues across page changes and reports through `NativeCallbacks`. */
interface Synchronisation {
  Sync(args: SyncArgs): Promise<void>
  getDownloadedSubjectStatus(args: [classId: string]): Promise<void>
  stopServerSyncService(args: []): Promise<void>
  getAccountEvent(args: []): Promise<AccountEvent | undefined>
  clearAccountEvent(args: []): Promise<void>
  refreshTeacherRecord(args: [password?: string]): Promise<string>
}

declare module './services' {
  interface DownloaderService extends Synchronisation {}
}

/** What the school said about the teacher's account, by the name of the callback that handles it. */
export type AccountEvent = 'syncLoginAuthFailed' | 'syncLoginPasswordChanged' | 'syncUserPromoted' | 'syncUserDemoted'

/** A category, or the subjects that are not on the device yet although their class is. */
export type SyncStep = SyncCategory | 'MISSING_SUBJECTS'

export type SyncArgs = [steps: readonly SyncStep[] | readonly ['All'], isCallBackRequired?: 0 | 1, isAppInit?: 1]

/**
 * Starts a synchronisation, or joins the running one. "All" also updates the content of downloaded classes.
 * `isCallBackRequired` 0 makes it silent; `isAppInit` marks the first one after a sign-in.
 */
export const sync = (...args: SyncArgs) => native('Downloader', 'Sync', args)

/**
 * Replaces the teacher's stored details by those that the school has now, as every full synchronisation does. Returns the
 * status of the school's reply, and rejects if there is none. Give the password if the stored one may be outdated.
 */
export const refreshTeacherRecord = (...password: [string?]) => native('Downloader', 'refreshTeacherRecord', password)

/** Starts or resumes the download of every subject of a class. */
export const getDownloadedSubjectDetails = (classId: string) => native('Downloader', 'getDownloadedSubjectStatus', [classId])

/** Stops the download of a class. What has been downloaded stays. */
export const cancelSubjectDownload = () => native('Downloader', 'stopServerSyncService', [])

/** The event that ended a silent synchronisation. The device keeps it until a sign-in, a sign-out or a successful synchronisation. */
export const getAccountEvent = () => native('Downloader', 'getAccountEvent', [])

export const clearAccountEvent = () => native('Downloader', 'clearAccountEvent', [])
