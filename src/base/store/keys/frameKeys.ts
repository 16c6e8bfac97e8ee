import type { PageAddress } from '../../pages'

export interface FrameKeys {
  // The frame
  /** "true" once every table exists. */
  isTablesCreated: string
  socketConnectionStatus: string
  /** "1" while a usage record is open. */
  trackingStatus: string
  /** When the app last went to the background. */
  leftAppAt: string
  /** The modules whose use is recorded, by the key of their page; a JSON text. */
  modulesObj: string
  /** "true" from an update of the app until the platform has sent them again. */
  areModulesOutdated: string

  // Header and menu
  /** Unread notifications as the badges show them, with a leading zero. */
  notificationCount: string
  /** Thumbnails of the teacher's photo and the organisation's logo, by file path; a JSON text. */
  headerPictures: string
  /** Page to return to from the profile. */
  profilePreviousPage: PageAddress
}
