/** What the device reports by name to whichever page is showing. A page that does not care for a name leaves it out. */
export interface NativeCallbacks {
  // Synchronisation
  syncProgressUpdate(itemProgress: number, itemTotal: number, itemIndex: number, itemName: string, overallPercent: number): void
  syncCompleted(): void
  syncFailed(): void
  /** An error that the teacher may report. The log is "network" when there was no network. */
  errorLogPopUp(message: string, log: string): void
  syncInProgress(): void
  syncLoginAuthFailed(): void
  syncLoginPasswordChanged(): void
  syncUserPromoted(): void
  syncUserDemoted(): void

  // Downloads
  /** A resource is on the device and noted in the database. */
  onDBRefresh(assetId: string): void
  updateLessonPlanProgress(percent: number): void
  updateSubjectPercentage(planClassId: string, percent: number): void
  updateOverallPercentageChart(percent: number): void
  networkDownLinkSpeed(speed: string, kilobitsPerSecond: number): void

  /** The app has come back to the front. */
  fetchServerTimeWhenDeviceInBackground(): void

  // Classroom socket
  onConnectionStatusReceived(state: string): void
  onDataReceived(message: SocketMessage): void
  onDataSent(answer: SocketMessage): void
  onDataError(error: string): void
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
  'syncInProgress',
  'syncLoginAuthFailed',
  'syncLoginPasswordChanged',
  'syncUserPromoted',
  'syncUserDemoted',
  'onDBRefresh',
  'updateLessonPlanProgress',
  'updateSubjectPercentage',
  'updateOverallPercentageChart',
  'networkDownLinkSpeed',
  'fetchServerTimeWhenDeviceInBackground',
  'onConnectionStatusReceived',
  'onDataReceived',
  'onDataSent',
  'onDataError',
] as const satisfies readonly (keyof NativeCallbacks)[]

declare global {
  interface Window extends Partial<NativeCallbacks> {}
}
