/** The own or shared content that a list has asked for. Stored rows outside it are left alone. */
export interface ContentSet {
  userId: string
  createdBy: string
  planId: string
  /** Empty for the whole subject. */
  conceptId: string
}
