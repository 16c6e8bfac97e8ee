import { joinPath, pathSegments } from '../../base/files/devicePath'
import { isWebPage } from '../../base/files/fileLabels'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { type Asset, isByColleague, type ResourceTable, resetDownloads, rowsOfAsset } from '../../base/schema/resourceTables'
import { comparablePath } from '../../base/schema/schoolPath'
import { isIos } from '../../base/settings/settings'
import { name, type Sql, sql } from '../../base/sql/sql'
import { ASCIIToString, StringToASCII } from '../../base/text/text'
import { CANCELLED } from '../../base/wire/cancelled'
import type { KeyList } from '../../plugin/Downloader'
import { transaction } from '../database/client'
import { callScreen } from '../shell/screens'
import { completeSupportingFiles } from './commonPackages'
import { contentTypeOf } from './contentTypes'
import { download, untilCancelled } from './fileJobs'
import { contentRepository, downloadPathsOf, storageRoot } from './storagePaths'
import { topmostFile } from './topmostFile'

/** What a request key says about a resource or learning tool. */
interface Order extends Asset {
  isShared: boolean
  /** The condition for its rows. */
  rows: Sql
  isPreloaded: boolean
  repository: string
  folderInside: string
}

const running = new Map<Order, Promise<void>>()

/** The asset ids of the packages that are being downloaded. */
export const runningDownloads = () => [...running.keys()].map(({ assetId }) => assetId)

/** Resolves when none of the asset's downloads is running any more, however they end. */
export async function downloadEnd(assetId: string): Promise<void> {
  await Promise.allSettled([...running].filter(([order]) => order.assetId === assetId).map(([, end]) => end))
}

/** Downloads a resource or learning tool, records the outcome in the database, and notifies the current page. */
export function downloadResource(address: string, requestKey: KeyList, userId: string): Promise<void> {
  const order = readOrder(requestKey, userId)
  const end = fetchAndRecord(address, order).finally(() => running.delete(order))
  running.set(order, end)
  return end
}

async function fetchAndRecord(address: string, order: Order): Promise<void> {
  const { table, assetId, isShared, rows } = order
  try {
    // Before the package, so that a failure leaves nothing behind.
    const [pathAtStart] = await untilCancelled(assetId, Promise.all([schoolPathOf(order), fetchSupportingFiles(order)]))
    const files = await fetchFiles(address, order)
    const path = await schoolPathOf(order)
    // Otherwise the old file would count as the new one, and never be replaced.
    if (pathAtStart && path && comparablePath(path) !== comparablePath(pathAtStart))
      throw new Error('The school has replaced the resource during its download.')
    await markDownloaded(order, files)
    callScreen('onDBRefresh', assetId, table, isShared)
  } catch (error) {
    // The page that asked may be gone. After a cancel, the page that cancelled resets the rows.
    if (error instanceof Error && error.message === CANCELLED) throw error
    await transaction([resetDownloads(table, rows)])
    callScreen('onDownloadFailed', assetId, table, isShared)
    throw error
  }
}

function readOrder(requestKey: KeyList, userId: string): Order {
  const [assetId = '', , isPreloaded, createdBy = '', , repository, folderInside = '', tool] = requestKey.map(String)
  const table = tool ? (tool === 'Atlas' ? 'Atlas' : 'Toolbox') : 'LessonResources'
  const asset = { table, assetId, isShared: isByColleague(createdBy) } as const
  return {
    ...asset,
    rows: rowsOfAsset(asset, userId),
    isPreloaded: isPreloaded === '1',
    repository: repository || contentRepository(),
    folderInside,
  }
}

/** Brings what a packaged web page needs to open without a network. */
async function fetchSupportingFiles({ isPreloaded, table, rows }: Order): Promise<void> {
  if (isPreloaded && isWebPage(await listedPathOf(table, rows))) await completeSupportingFiles()
}

/** Downloads and unpacks the package, and returns the paths of its files in the form that the database stores. */
async function fetchFiles(address: string, order: Order): Promise<string[]> {
  // Named after the asset, so that a new download takes the place of the old one.
  const { zip, resource, sharedResource } = downloadPathsOf(DOWNLOAD_PATH, order.assetId)
  const { isPreloaded, isShared } = order
  // The scripts of a shared resource never run in its folder.
  const { folder, basePath } = isPreloaded && !isShared ? inRepository(order) : inOwnFolder(isShared ? sharedResource : resource)
  const files = await download({ address, zip, folder, keepsZip: false }, { key: order.assetId })
  if (!files.length) throw new Error('The package holds no files.')
  return files.map(file => joinPath(pathSegments(`${folder}/${file}`)).slice(basePath.length))
}

/** The path that the school gives a resource. Learning tools have none. */
async function schoolPathOf({ table, rows }: Order): Promise<string> {
  if (table !== 'LessonResources') return ''
  const [stored = []] = await transaction([sql`select schoolPath from LessonResources where ${rows}`])
  return String(stored[0]?.schoolPath ?? '')
}

// `basePath` is the prefix that screens add to the path stored in the database.
const inRepository = ({ repository, folderInside }: Order) => ({ folder: repository + folderInside, basePath: `${repository}/` })
const inOwnFolder = (folder: string) => ({ folder, basePath: isIos() ? storageRoot() : '' })

async function markDownloaded({ table, rows }: Order, paths: readonly string[]): Promise<void> {
  const fileColumns = table === 'LessonResources' ? sql`, IsEncrypted = 0, respath = ${await pathToStore(rows, paths)}` : sql``
  await transaction([sql`update ${name(table)} set Downloaded = '1'${fileColumns} where ${rows}`])
}

/** Returns the path of a resource's start file, or its web address if it is a link. */
async function pathToStore(rows: Sql, paths: readonly string[]): Promise<string> {
  const listedPath = await listedPathOf('LessonResources', rows)
  return /https?:\/\//.test(listedPath) ? listedPath : StringToASCII(startFile(paths, ASCIIToString(listedPath)))
}

/** Returns the stored path of the file that opens a resource or learning tool, with its apostrophes encoded. */
async function listedPathOf(table: ResourceTable, rows: Sql): Promise<string> {
  const column = name(table === 'LessonResources' ? 'respath' : 'ResourcePath')
  const [stored = []] = await transaction([sql`select ${column} as path from ${name(table)} where ${rows}`])
  return String(stored[0]?.path ?? '')
}

/**
 * Finds a resource's start file. The platform gives its name, but not its folder in the package. Packages that were made on
 * Windows may write the name in another case, and some have no such file: then one of its type has to do.
 */
function startFile(paths: readonly string[], listedPath: string): string {
  const nameOf = (path: string) => pathSegments(path).at(-1)?.toLowerCase()
  const listedName = nameOf(listedPath)
  const found =
    topmostFile(paths, path => nameOf(path) === listedName) ??
    (paths.length === 1 ? paths[0] : topmostFile(paths, path => !listedName || contentTypeOf(path) === contentTypeOf(listedName)))
  if (!found) throw new Error('The package has no start file.')
  return found
}
