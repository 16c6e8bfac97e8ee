import { trackedElements } from '../../base/books/trackedElements'
import { createRecord, hasUnsentProgress, isRecordOf, type RecordKey } from '../../base/books/trackingRecord'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { textFromBase64 } from '../../base/text/base64'
import { xml } from '../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { requestJson } from '../../webservice/requestJson'

/** One value of the school's record. */
interface Entry {
  CourseAssetID: string | number
  CSAssetID: string | number
  ElementName: string
  /** Base64. */
  ElementValue: string
}

/** Brings the school's reading progress of a book to the device, unless the device is ahead. Never rejects: the book opens anyway. */
export async function percentageBookProgression(packageAssetId: string, contentStructureAssestId: string): Promise<void> {
  const key = recordKey({ CourseAssetID: packageAssetId, CSAssetID: contentStructureAssestId })
  try {
    // Checked before the request: an upload that ends meanwhile would make the older reply look current.
    const [unsent] = await selectRecords(sql`select 1 where ${hasUnsentProgress(key)}`)
    if (!unsent) await storeEntries(key, await fetchEntries(key))
  } catch (error) {
    console.info('The book opens with the progress on this device:', error)
  }
}

async function fetchEntries({ userID, courseAssetID, CSAssetID }: RecordKey): Promise<Entry[]> {
  const { eBookProgression = [] } = await requestJson<{ eBookProgression: Entry[] }>(
    'GeteBookProgression',
    xml`<GeteBookProgression><EBookProgression UserID="${userID}" CourseAssetID="${courseAssetID}" CSAssetID="${CSAssetID}"></EBookProgression></GeteBookProgression>`,
  )
  return eBookProgression
}

/** Creates the record even without entries: by that, the device knows that the school has no bookmark which it could replace. */
async function storeEntries(key: RecordKey, entries: readonly Entry[]): Promise<void> {
  if (await isDeviceAhead(key, entries)) return
  await ExecArrOfQrys([createRecord(key), ...entries.flatMap(updateOf)])
}

/** Books keep how far they have been read in the maximum score. */
async function isDeviceAhead(key: RecordKey, entries: readonly Entry[]): Promise<boolean> {
  const atSchool = entries.findLast(({ ElementName }) => ElementName === 'cmi.core.score.max')
  const [local] = await selectRecords<{ score: string }>(sql`select cmi_score_max as score from scoUserTrackData where ${isRecordOf(key)}`)
  return !!atSchool && !!local && Number.parseFloat(local.score) > Number.parseFloat(decodedValue(atSchool))
}

function updateOf(entry: Entry) {
  const columnName = entry.ElementName.replaceAll('.', '_').replace('_core', '')
  const tracked = trackedElements.find(({ column }) => column === columnName)
  if (!tracked) return []
  const key = recordKey(entry)
  return sql`
    update scoUserTrackData set ${name(tracked.column)} = ${decodedValue(entry)} where ${isRecordOf(key)} and not ${hasUnsentProgress(key)}`
}

/** Reads UTF-8 where the bytes are valid as such. Older clients wrote one byte per character. */
const decodedValue = ({ ElementValue }: Entry) => textFromBase64(ElementValue) ?? atob(ElementValue)

const recordKey = ({ CourseAssetID, CSAssetID }: Pick<Entry, 'CourseAssetID' | 'CSAssetID'>): RecordKey => ({
  userID: store.get('UserID'),
  courseAssetID: String(CourseAssetID),
  CSAssetID: String(CSAssetID),
})
