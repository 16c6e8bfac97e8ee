export interface Resource {
  id: string
  title: string
  kind: ResourceKind
  /** False for a resource that is downloaded on its own, outside the preloaded content repository. */
  isPreloaded?: boolean
  /** Replaces the chapter's title in the resource's path. */
  folder?: string
  /** The web address of a resource that has no files. */
  link?: string
  /** The school lists the resource, but has lost its package. */
  isMissing?: boolean
}

export type ResourceKind =
  | 'video'
  | 'sound'
  | 'picture'
  | 'worksheet'
  | 'presentation'
  | 'activity'
  | 'book'
  | 'workbook'
  | 'flash'
  | 'link'
  | 'augmentedReality'
  | 'model'
  | 'flashCard'
