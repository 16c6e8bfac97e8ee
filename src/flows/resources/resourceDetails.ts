import type { Asset } from '../../base/schema/resourceTables'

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

/** A file or web link to open. */
export interface Launch {
  /** As stored, but decoded. */
  path: string
  /** With or without its dot. Defaults to that of the path. */
  extension?: string
  isPreLoadedAsset?: boolean
  isEncrypted?: boolean
  /** The viewer's title. Defaults to the file's name. */
  name?: string
  assetSubTypeCode?: string
  workBookType?: string
  /** The resource that the file belongs to: its usage is recorded, and it can be downloaded again. */
  details?: LearningResourceDetails
}

/** How a tap on a resource has ended. "stopped" covers a failure, a cancelled download and a declined question. */
export type Outcome = 'opened' | 'downloaded' | 'stopped'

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
