import { visitorRecord } from './records'
import { id } from './soap/values'

/** The attributes that name one teacher's record of one book. */
export const bookRecord = { UserID: id, CourseAssetID: id, CSAssetID: id }

type BookRecord = Record<keyof typeof bookRecord, string>

interface ProgressEntry extends BookRecord {
  /** A name of the SCORM 1.2 data model. */
  ElementName: string
  /** Base64. */
  ElementValue: string
}

/** The latest value of every element that teachers' books have saved. */
export const readingProgress = visitorRecord('readingProgress', () => new Map<string, ProgressEntry>())

export const recordName = ({ UserID, CourseAssetID, CSAssetID }: BookRecord) => `${UserID}/${CourseAssetID}/${CSAssetID}`
