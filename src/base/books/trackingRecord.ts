import { insertion } from '../sql/insertion'
import { sql } from '../sql/sql'

/** Identifies one teacher's record of one book in `scoUserTrackData`. */
export interface RecordKey {
  userID: string
  courseAssetID: string
  CSAssetID: string
}

export const isRecordOf = ({ userID, courseAssetID, CSAssetID }: RecordKey) =>
  sql`userID = ${userID} and courseAssetID = ${courseAssetID} and CSAssetID = ${CSAssetID}`

/** Creates the record if it is missing. A plain insert would replace an existing one with an empty row. */
export const createRecord = ({ userID, courseAssetID, CSAssetID }: RecordKey) =>
  insertion('scoUserTrackData', ['userID', 'courseAssetID', 'CSAssetID'], [[userID, courseAssetID, CSAssetID]], sql`insert or ignore`)

/** The record's `taskID` in the upload queue, `scoUploadableData`. */
export const uploadTaskOf = ({ userID, courseAssetID, CSAssetID }: RecordKey) => `${userID}/${courseAssetID}/${CSAssetID}`

/** A condition: the record has changes that the school has not confirmed. */
export const hasUnsentProgress = (key: RecordKey) => sql`exists (select 1 from scoUploadableData where taskID = ${uploadTaskOf(key)})`
