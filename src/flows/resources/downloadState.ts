import { META_DATA_PACKAGE_DOWNLOADED, META_DATA_PACKAGE_NOT_DOWNLOADED } from '../../base/codes/downloadStates'
import { type Asset, type ResourceTable, resetDownloads, rowsOfAsset } from '../../base/schema/resourceTables'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys, selectRecords, updateRecordToTable } from '../../database/access'
import { type PageHandlers, pageHandlers } from '../../frame/lifecycle/page'
import { getRunningDownloads } from '../../plugin/Downloader'
import type { DownloadChange, DownloadState } from './resourceDetails'

/** The downloads that this page has begun, by asset id. The device knows of them only once the server has named the package. */
export const pageDownloads = new Map<string, AbortController>()

export const rowsOf = (asset: Asset) => rowsOfAsset(asset, store.get('UserID'))

export const reportChange = (change: DownloadChange) => pageHandlers().updateActivityUI?.(change)

/** Tells the page, so that it shows the state at once, and stores it in all rows of the asset. */
export async function setDownloadState({ table, assetId, isShared }: Asset, state: DownloadState): Promise<void> {
  reportChange({ table, assetId, isShared, state })
  await updateRecordToTable(table, sql`Downloaded = ${String(state)}`, rowsOf({ table, assetId, isShared }))
}

/** Takes back a failed or cancelled download. One that has been completed meanwhile stays. */
export async function abandonDownload({ table, assetId, isShared }: Asset): Promise<void> {
  const rows = rowsOf({ table, assetId, isShared })
  await ExecArrOfQrys([resetDownloads(table, rows)])
  const completed = await selectRecords(sql`select 1 from ${name(table)} where ${rows} and Downloaded = '1'`)
  reportChange({ table, assetId, isShared, state: completed.length ? META_DATA_PACKAGE_DOWNLOADED : META_DATA_PACKAGE_NOT_DOWNLOADED })
}

/** Resets the rows that still say "downloading" because their page was left before the reply, or the app was closed. */
export async function resetStaleDownloads(table: ResourceTable): Promise<void> {
  const running = [...(await getRunningDownloads()), ...pageDownloads.keys()]
  await ExecArrOfQrys([resetDownloads(table, sql`AssetId not in (${running})`)])
}

/** Passes on the end of a download to whichever page is showing by then. */
export const downloadHandlers: Partial<PageHandlers> = {
  onDBRefresh(assetId, table, isShared) {
    pageHandlers().LessonlanResourceDownloadCompletion?.()
    reportChange({ table, assetId, isShared, state: META_DATA_PACKAGE_DOWNLOADED })
  },
  onDownloadFailed: (assetId, table, isShared) => reportChange({ table, assetId, isShared, state: META_DATA_PACKAGE_NOT_DOWNLOADED }),
}
