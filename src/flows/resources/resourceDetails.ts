import type { ResourceTable } from '../../base/schema/resourceTables'

/** Identifies a resource or learning tool. One asset can have several rows, which all change together. */
export interface Asset {
  table: ResourceTable
  assetId: string
}

/** What a list knows about the resource to open. Everything else is read from its stored row. */
export interface LearningResourceDetails extends Asset {
  /** The decoded path, used only if the resource has no row. */
  path: string
  /** Whether its files belong in the preloaded content repository. */
  isPreLoadedAsset: boolean
  scheduleUserId?: string
  /** Set for class-level books, which open in the viewer instead of the book player. */
  isSubjectLevelBooksEnabled?: boolean
}

/** Not downloaded, downloaded, or being downloaded. */
export type DownloadState = 0 | 1 | 2

export interface DownloadChange extends Asset {
  state: DownloadState
  /** With three decimals. Given during a download, once the server has named the size. */
  sizeInMb?: string
}

declare module '../../frame/lifecycle/page' {
  interface PageHandlers {
    /** The download state of an asset has changed; the page redraws its cards. */
    updateActivityUI(change: DownloadChange): void
    LessonlanResourceDownloadStart(): void
    LessonlanResourceDownloadCompletion(): void
  }
}
