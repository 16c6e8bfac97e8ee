/*
 * Reads rows of LessonResources and turns them into the objects that a list draws. Stale downloads
 * are reset first, then the rows are selected, given the states of their assets, and mapped with
 * decoded texts and defaults for null columns. The caller's condition is the whole filter, so a
 * limit to one user, subject or creator must be part of it.
 */
import { META_DATA_PACKAGE_DOWNLOADED } from '../../base/codes/downloadStates'
import { isByColleague } from '../../base/schema/resourceTables'
import type { Row } from '../../base/schema/schema'
import { type Sql, sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import type { CardDownload } from '../../ui/resources/downloadLabel'
import { type Sharer, sharerOf } from '../../ui/resources/sharedBy'
import { resetStaleDownloads } from '../resources/downloadState'
import { downloadStateOf, withStatesOfAssets } from '../resources/storedResource'

/** A resource or book as a list shows it. Its texts are decoded. */
export interface ListedResource {
  assetId: string
  assetCode: string
  scheduleUserId: string
  title: string
  path: string
  subTypeCode: string
  workBookType: string
  coverImagePath: string
  subjectId: string
  planClassId: string
  isPreloaded: boolean
  /** Whether this is a colleague's set. */
  isShared: boolean
  sharer: Sharer
  download: CardDownload
}

export const isDownloaded = ({ download }: ListedResource) => download.state === META_DATA_PACKAGE_DOWNLOADED

type ResourceRow = Row<'LessonResources'>

/** Returns the matching rows in their order. Rows whose path has no extension are left out. */
export async function selectListedResources(condition: Sql): Promise<ListedResource[]> {
  // Must finish before the select, which reads `Downloaded` as it then stands.
  await resetStaleDownloads('LessonResources')
  const rows = await selectRecords<ResourceRow>(sql`
    select assetId, AssetCode, scheduleUserId, resname, respath, AssetSubTypeCode, WorkBookType, coverImagePath, SubjectId, PlanClassId,
      IsPreLoadedAsset, CreatedBy, SharedByName, SharedByOrgName, Downloaded, fileSizeInMb
    from LessonResources where ${condition} order by orderId, Id`)
  // The filter follows the mapping because it needs the decoded path. It looks for a dot anywhere:
  // 'a/b.pdf' stays, while 'a/b' and an empty path are dropped.
  return (await withStatesOfAssets(rows)).map(listedResource).filter(({ path }) => path.includes('.'))
}

/**
 * `AssetCode` falls back to the asset id when it is empty as well as when it is null, hence `||`.
 * The other defaults replace null only. The download state is derived from the path together with
 * `Downloaded`, so the column alone does not decide it.
 */
const listedResource = (row: ResourceRow): ListedResource => ({
  assetId: row.assetId ?? '',
  assetCode: row.AssetCode || (row.assetId ?? ''),
  scheduleUserId: row.scheduleUserId ?? '0',
  title: ASCIIToString(row.resname),
  path: ASCIIToString(row.respath),
  subTypeCode: row.AssetSubTypeCode ?? '',
  workBookType: row.WorkBookType ?? '',
  coverImagePath: row.coverImagePath ?? '',
  subjectId: row.SubjectId ?? '',
  planClassId: row.PlanClassId ?? '',
  isPreloaded: row.IsPreLoadedAsset === 1,
  isShared: isByColleague(row.CreatedBy),
  sharer: sharerOf(row),
  download: { state: downloadStateOf(ASCIIToString(row.respath), row.Downloaded), sizeInMb: row.fileSizeInMb },
})
