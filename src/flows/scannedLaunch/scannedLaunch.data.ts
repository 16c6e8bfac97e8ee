import { areShared, isByColleague } from '../../base/schema/resourceTables'
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { xml } from '../../base/wire/xml'
import { hasRows, selectRecords } from '../../database/access'
import { requestJson } from '../../webservice/requestJson'
import type { LearningResourceDetails } from '../resources/resourceDetails'

/** What a code stands for. A member that the server leaves out is empty. */
interface ScannedAsset {
  assetId: string
  classId: string
}

export interface ScannedResource {
  details: LearningResourceDetails
  downloaded: number
  /** A download that has really finished has left its size. */
  hasSize: boolean
}

/** Asks the server which asset and class a code stands for. Rejects unless the answer is a JSON object. */
export async function getAssetIdAndClassSectionId(code: string): Promise<ScannedAsset> {
  const answer = await requestJson<Record<keyof ScannedAsset, string | number | null>>(
    'GetClassDetailsForAsset',
    xml`<GetClassDetailsForAsset><GetClassDetailsForAsset code='${code}'/></GetClassDetailsForAsset>`,
  )
  if (typeof answer !== 'object') throw new Error('The answer to a scanned code is not an object.')
  return { assetId: String(answer.assetId ?? ''), classId: String(answer.classId ?? '') }
}

export async function getLessonResourcesDetails(assetId: string): Promise<ScannedResource | undefined> {
  const [row] = await selectRecords<Row<'LessonResources'>>(sql`
    select respath, scheduleUserId, Downloaded, fileSizeInMb, IsPreLoadedAsset, CreatedBy from LessonResources
    where assetId = ${assetId} order by ${areShared(true)} limit 1`)
  if (!row) return undefined
  return {
    details: {
      table: 'LessonResources',
      assetId,
      isShared: isByColleague(row.CreatedBy),
      path: ASCIIToString(row.respath),
      isPreLoadedAsset: Number(row.IsPreLoadedAsset) !== 0,
      scheduleUserId: String(row.scheduleUserId ?? '0'),
    },
    downloaded: Number(row.Downloaded),
    hasSize: row.fileSizeInMb !== null && row.fileSizeInMb !== ' ',
  }
}

export const isAnyUserActive = () => hasRows(sql`UserDetails where cast(isUserActive as integer) = 1`)

/** Whether all subjects that the teacher has in a class are on the device. */
export const hasContentOfClass = (classId: string) =>
  hasRows(sql`
    (select min(Downloaded) as isWhole from LicenseTracking
      where UserID = ${store.get('UserID')} and ClassId = ${classId} and isUserTaged = 1)
    where isWhole = 1`)

/** Whether the class is one of the teacher's. It needs a subject too, or the set-up page would not offer it. */
export const canSetUpClass = (classId: string) =>
  hasRows(sql`
    ClassSection join LicenseTracking as License using (UserID, ClassId)
    where UserID = ${store.get('UserID')} and ClassId = ${classId} and License.isUserTaged = 1`)
