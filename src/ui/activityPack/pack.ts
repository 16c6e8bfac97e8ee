/** A lab activity as its students see it: empty in a preview, with one student's answers in a review. */
export interface Pack {
  metadata: Record<'title' | 'duration' | 'class' | 'ancillarysubjects' | 'subject' | 'skillset', string>
  tabs: readonly PackTab[]
}

export interface PackTab {
  id: string
  name: string
  /** Whether the tab strip offers it. */
  isOffered: boolean
  pages: readonly PackPage[]
  /** Pages that open in a pop-up. */
  highlights: readonly PackPage[]
}

export interface PackPage {
  title: string
  /** An entry of the page list. Other pages follow the entry before them. */
  isListed: boolean
  blocks: readonly Block[]
}

export type Block =
  | { kind: 'text'; markup: string }
  | { kind: 'link'; nameMarkup: string; url: string; descriptionMarkup: string }
  | { kind: 'resource' | 'tiles' | 'gallery'; files: readonly MediaFile[] }
  | { kind: 'writtenAnswer'; id: string; text: string }
  | { kind: 'answerFile'; id: string; name: string; url: string }
  | Grid

export interface MediaFile {
  type: 'image' | 'audio' | 'video' | 'download'
  /** A path below the pack's "Resources" folder, or a web address. */
  url: string
  name: string
  /** In pixels. */
  width?: number
  height?: number
}

/** A data table, an observation table or a sensor's recording. */
export interface Grid {
  kind: 'grid'
  header: readonly string[]
  rows: readonly (readonly Cell[])[]
  /** The link below it, which works only in the students' app. */
  link?: string
}

export type Cell = { kind: 'caption'; text: string } | Box | { kind: 'icon'; action: 'get' | 'save' }

export interface Box {
  kind: 'box'
  value: string
  isEditable: boolean
  isNumeric?: boolean
  id?: string
}

/** How a page shows and opens what a pack's `url` names. */
export interface PackFiles {
  /** Empty for a file that cannot be had. */
  addressOf(url: string): string
  open(url: string, type?: MediaFile['type']): unknown
}
