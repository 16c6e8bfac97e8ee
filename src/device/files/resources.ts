import { joinPath, pathSegments } from '../../base/files/devicePath'
import { isIos } from '../../base/settings/settings'
import { name, sql } from '../../base/sql/sql'
import { ASCIIToString, StringToASCII } from '../../base/text/text'
import type { KeyList } from '../../plugin/Downloader'
import { transaction } from '../database/client'
import { callScreen } from '../shell/screens'
import { download } from './fileJobs'
import { contentRepository, type DownloadPaths, storageRoot } from './storagePaths'
import { topmostFile } from './topmostFile'

/** Downloads a resource or learning tool, marks it as downloaded in the database, and notifies the current page. */
export async function downloadResource(address: string, places: DownloadPaths, requestKey: KeyList, userId: string): Promise<void> {
  const [assetId = '', , isPreloaded, , , repository, folderInside = '', tool] = requestKey.map(String)
  const isShared = !tool && (await isSharedByColleague(assetId, userId))
  const { folder, basePath } =
    isPreloaded === '1' && !isShared
      ? inRepository(repository || contentRepository(), folderInside)
      : inOwnFolder(isShared ? places.sharedResource : places.resource)
  const files = await download({ address, zip: places.zip, folder, keepsZip: false }, { key: assetId })
  const paths = files.map(file => joinPath(pathSegments(`${folder}/${file}`)).slice(basePath.length))
  await (tool ? markToolDownloaded(tool, assetId) : markResourceDownloaded(assetId, userId, paths))
  callScreen('onDBRefresh', assetId)
}

// `basePath` is the prefix that screens add to the path stored in the database.
const inRepository = (repository: string, folderInside: string) => ({ folder: repository + folderInside, basePath: `${repository}/` })
const inOwnFolder = (folder: string) => ({ folder, basePath: isIos() ? storageRoot() : '' })

/** Such a resource goes into a folder whose scripts never run. */
async function isSharedByColleague(assetId: string, userId: string): Promise<boolean> {
  const [rows = []] = await transaction([
    sql`select 1 from LessonResources where assetId = ${assetId} and UserId = ${userId} and lower(CreatedBy) = 'shared'`,
  ])
  return rows.length > 0
}

async function markResourceDownloaded(assetId: string, userId: string, paths: readonly string[]): Promise<void> {
  const matchesResource = sql`assetId = ${assetId} and UserId = ${userId}`
  const [rows = []] = await transaction([sql`select respath from LessonResources where ${matchesResource}`])
  const path = startFile(paths, ASCIIToString(String(rows[0]?.respath ?? '')))
  await transaction([
    sql`update LessonResources set Downloaded = '1', IsEncrypted = 0, respath = ${StringToASCII(path)} where ${matchesResource}`,
  ])
}

/** Finds a resource's start file. The platform gives its name, but not its folder in the package. */
const startFile = (paths: readonly string[], startFileName: string) =>
  topmostFile(paths, path => pathSegments(path).at(-1) === pathSegments(startFileName).at(-1)) ?? paths[0] ?? ''

const markToolDownloaded = (tool: string, assetId: string) =>
  transaction([sql`update ${name(tool === 'Atlas' ? 'Atlas' : 'Toolbox')} set Downloaded = 1 where AssetId = ${assetId}`])
