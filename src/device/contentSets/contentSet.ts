/** The content that a list or an import has asked for. Stored rows outside it are left alone. */
export interface ContentSet {
  userId: string
  createdBy: string
  /** Empty for pre-packaged content, which only adds and updates lesson plans and tests. */
  planId: string
  /** Empty for the whole subject. */
  conceptId: string
}
