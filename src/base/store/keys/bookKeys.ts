import type { PageAddress } from '../../pages'

export interface BookKeys {
  /** Page that the book player returns to. */
  bookOpenedFrom: PageAddress
  /** When the book in the player was opened. It identifies the usage record that closing the player ends. */
  ebookStartTime: string
  /** "1" from the opening of a book until the books page is next shown. */
  isSCORMContentLoad: string
  /** The course whose progress the buffered run-time adapter stores. */
  courseID: string
}
