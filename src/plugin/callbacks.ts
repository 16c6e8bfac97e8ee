import type { ResourceTable } from '../base/schema/resourceTables'

/** Callbacks that the device calls by name on the current page. A page implements only those that it needs. */
export interface NativeCallbacks {
  // Synchronisation
  syncProgressUpdate(itemProgress: number, itemTotal: number, itemIndex: number, itemName: string, overallPercent: number): void
  syncCompleted(): void
  syncFailed(): void
  /** An error that the teacher may report. `log` is "network" for a connection failure. */
  errorLogPopUp(message: string, log: string): void
  /** A synchronisation has added these subjects, or a silent one may have changed the list. */
  subjectsChanged(added: readonly string[]): void
  syncInProgress(): void
  syncLoginAuthFailed(): void
  syncLoginPasswordChanged(): void
  syncUserPromoted(): void
  syncUserDemoted(): void

  // Downloads
  /** A resource has been downloaded and recorded in the database. */
  onDBRefresh(assetId: string, table: ResourceTable, isShared: boolean): void
  /** The download of a resource has failed, and its rows have been reset. */
  onDownloadFailed(assetId: string, table: ResourceTable, isShared: boolean): void
  updateSubjectPercentage(planClassId: string, percent: number): void
  updateOverallPercentageChart(percent: number): void
  networkDownLinkSpeed(speed: string, kilobitsPerSecond: number): void

  /** A run of the review uploader has ended, so other marks may wait than before. */
  reviewUploadEnded(): void

  /** The app has returned to the foreground, or the network has returned. */
  fetchServerTimeWhenDeviceInBackground(): void

  /** The back key was pressed, and no viewer or dialog is open. By default it leaves a page that waits, and otherwise does nothing. */
  onBackKey(): void

  // Classroom socket
  onConnectionStatusReceived(state: string): void
  onDataReceived(message: SocketMessage): void
  onDataSent(answer: SocketMessage): void
  onDataError(error: string): void
  /** The classroom has received an ending that the device had kept. */
  onEndingSent(action: string): void
  /** A scheduled class has begun. */
  updateDasboardTodaySchedulePart(period: readonly string[]): void
}

export interface SocketMessage {
  action: string
  value?: unknown
  clientId?: string
  time?: string
  businessIdentifier?: string
}

export const nativeCallbackNames = [
  'syncProgressUpdate',
  'syncCompleted',
  'syncFailed',
  'errorLogPopUp',
  'subjectsChanged',
  'syncInProgress',
  'syncLoginAuthFailed',
  'syncLoginPasswordChanged',
  'syncUserPromoted',
  'syncUserDemoted',
  'onDBRefresh',
  'onDownloadFailed',
  'updateSubjectPercentage',
  'updateOverallPercentageChart',
  'networkDownLinkSpeed',
  'reviewUploadEnded',
  'fetchServerTimeWhenDeviceInBackground',
  'onBackKey',
  'onConnectionStatusReceived',
  'onDataReceived',
  'onDataSent',
  'onDataError',
  'onEndingSent',
  'updateDasboardTodaySchedulePart',
] as const satisfies readonly (keyof NativeCallbacks)[]

declare global {
  interface Window extends Partial<NativeCallbacks> {}
}
