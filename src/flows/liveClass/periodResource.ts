/** A resource, test or activity of the shown period. */
export interface PeriodResource {
  /** Its `resid`. */
  id: string
  assetId: string
  name: string
  kind: 'resource' | 'test' | 'assignment' | 'labActivity' | 'offlineActivity'
  /** The platform's name for its kind. */
  resType: string
  /** Empty in a plan without stages. */
  stageCode: string
  /** A file on the device or a web address; empty if it has neither. */
  path: string
  isQuizCompleted: boolean
}
