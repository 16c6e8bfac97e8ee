import { META_DATA_PACKAGE_DOWNLOADED } from '../../base/codes/downloadStates'
import { type Asset, areShared, isByColleague } from '../../base/schema/resourceTables'
import type { Row } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import { rowsOf } from './downloadState'
import { webLinkIn } from './repository'
import type { Launch } from './resourceDetails'

interface StoredResource {
  state: number
  /** False for an entry that stands for no file at all. */
  hasFile: boolean
  launch: Launch
}

type Columns = Pick<Row<'LessonResources'>, 'Downloaded' | 'respath' | 'resname'> &
  Partial<Pick<Row<'LessonResources'>, 'IsEncrypted' | 'AssetSubTypeCode' | 'WorkBookType'>>

const RESOURCE_COLUMNS = sql`Downloaded, respath, resname, IsEncrypted, AssetSubTypeCode, WorkBookType`
const TOOL_COLUMNS = sql`Downloaded, coalesce(ResourcePath, '') as respath, ResourceName as resname`

/** Reads the first row of a resource or tool. */
export async function readStoredResource(asset: Asset): Promise<StoredResource | undefined> {
  const columns = asset.table === 'LessonResources' ? RESOURCE_COLUMNS : TOOL_COLUMNS
  const [row] = await selectRecords<Columns>(sql`select ${columns} from ${name(asset.table)} where ${rowsOf(asset)} order by Id limit 1`)
  if (!row) return undefined
  const path = ASCIIToString(row.respath)
  return {
    state: downloadStateOf(path, row.Downloaded),
    hasFile: row.respath !== null && row.respath !== '/',
    launch: {
      path,
      // Some names arrive escaped twice.
      name: ASCIIToString(row.resname),
      isEncrypted: (row.IsEncrypted ?? 1) === 1,
      assetSubTypeCode: row.AssetSubTypeCode ?? undefined,
      workBookType: row.WorkBookType ?? undefined,
    },
  }
}

/** A web link has nothing to download, whatever its row says. */
export const downloadStateOf = (path: string, stored: string | number | null) =>
  webLinkIn(path) ? META_DATA_PACKAGE_DOWNLOADED : Number(stored)

type ListedRow = Pick<Row<'LessonResources'>, 'assetId' | 'CreatedBy' | 'Downloaded'>

/**
 * Gives the rows of a list the download state that a tap goes by, which is that of the asset's first row. A row that was stored after
 * the download, such as that of a newer lesson plan, does not know of it.
 */
export async function withStatesOfAssets<Listed extends ListedRow>(rows: readonly Listed[]): Promise<Listed[]> {
  const firstRows = await selectRecords<ListedRow>(sql`
    select assetId, CreatedBy, Downloaded, min(Id) from LessonResources
    where UserId = ${store.get('UserID')} and assetId in (${rows.map(({ assetId }) => assetId)}) group by assetId, ${areShared(true)}`)
  const keyOf = ({ assetId, CreatedBy }: ListedRow) => `${assetId} ${isByColleague(CreatedBy)}`
  const states = new Map(firstRows.map(row => [keyOf(row), row.Downloaded]))
  return rows.map(row => ({ ...row, Downloaded: states.get(keyOf(row)) ?? row.Downloaded }))
}
