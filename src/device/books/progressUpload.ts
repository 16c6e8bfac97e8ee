import { type TrackedColumn, trackedElements } from '../../base/books/trackedElements'
import { isRecordOf, type RecordKey, uploadTaskOf } from '../../base/books/trackingRecord'
import { name, sql } from '../../base/sql/sql'
import { textToBase64 } from '../../base/text/base64'
import { xml } from '../../base/wire/xml'
import { transaction } from '../database/client'
import { sendOperation } from '../network/transport'
import { signedInTeacher } from '../sync/account'

type QueuedRecord = RecordKey & Record<TrackedColumn, string | null>

const queuedColumns = ['userID', 'courseAssetID', 'CSAssetID', ...trackedElements.map(({ column }) => column)] as const

/** The statements that queue a copy of the record. It replaces an older copy under a new id, so a running upload cannot delete it. */
export function queueRecord(key: RecordKey) {
  const members = queuedColumns.map(column => sql`${column}, ${name(column)}`)
  return [
    sql`delete from scoUploadableData where taskID = ${uploadTaskOf(key)}`,
    sql`insert into scoUploadableData (data, taskID, uploadStatus)
      select json_object(${members}), ${uploadTaskOf(key)}, 0 from scoUserTrackData where ${isRecordOf(key)}`,
  ]
}

/** Serialises uploads, so that an older copy never arrives after a newer one. */
let lastUpload = Promise.resolve()

/** Sends the teacher's queued records. Never rejects: what the school does not confirm stays queued. */
export function uploadBookProgress(userID: string): Promise<void> {
  lastUpload = lastUpload.then(() => sendQueue(userID)).catch(error => console.warn('Reading progress stays queued:', error))
  return lastUpload
}

/** Sends what the signed-in teacher has read without a network. */
export async function uploadWaitingBookProgress(): Promise<void> {
  const userId = await signedInTeacher()
  if (userId) await uploadBookProgress(userId)
}

async function sendQueue(userID: string): Promise<void> {
  if (!navigator.onLine) return
  const [rows] = await transaction([sql`select id, data from scoUploadableData where data ->> 'userID' = ${userID} order by id`])
  // One request per book, so that a book which the school refuses does not hold up the others.
  for (const { id, data } of rows as { id: number; data: string }[]) {
    const operation = xml`<SaveeBookProgression>${entriesOf(JSON.parse(data))}</SaveeBookProgression>`
    const { statusCode } = await sendOperation(operation, 'SaveeBookProgression')
    if (statusCode === 'S001') await transaction([sql`delete from scoUploadableData where id = ${id}`])
  }
}

const entriesOf = (record: QueuedRecord) =>
  trackedElements.flatMap(({ element, column }) => {
    const value = record[column]
    if (value === null) return []
    return xml`
      <EBookProgression UserID="${record.userID}" CourseAssetID="${record.courseAssetID}" CSAssetID="${record.CSAssetID}" ElementName="${element}" ElementValue="${textToBase64(value)}"/>`
  })
