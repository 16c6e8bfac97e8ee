export interface Header {
  /** Handler of the slide menu's "Sync" entry, which is hidden without it. */
  sync?: () => unknown
  /** Hides or disables everything that needs a class; used until the first class is set up. */
  isReduced?: boolean
  /** Makes the bar non-interactive; used while leaving the app. */
  isInert?: boolean
}
