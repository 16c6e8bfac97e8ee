export interface Resource {
  id: string
  title: string
  kind: ResourceKind
}

export type ResourceKind = 'video' | 'worksheet' | 'presentation' | 'activity' | 'book'
