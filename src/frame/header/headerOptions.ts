export interface Header {
  /** What "Sync" in the slide menu does; without it, the menu has no such entry. */
  sync?: () => unknown
  /** On the way to the first class, header and menu offer nothing that needs one. */
  isReduced?: boolean
  /** On the way out of the app, the bar only shows. */
  isInert?: boolean
}
