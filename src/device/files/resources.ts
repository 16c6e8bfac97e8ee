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

/** Downloads a resource or a learning tool, notes in the database that it is there, and tells the page that shows. */
export async function downloadResource(address: string, places: DownloadPaths, requestKey: KeyList, userId: string): Promise<void> {
  const [assetId = '', , isPreloaded, , , repository, folderInside = '', tool] = requestKey.map(String)
  const isShared = !tool && (await isSharedByColleague(assetId, userId))
  const { folder, home } =
    isPreloaded === '1' && !isShared
      ? inRepository(repository || contentRepository(), folderInside)
      : onItsOwn(isShared ? places.sharedResource : places.resource)
  const files = await download({ address, zip: places.zip, folder, keepsZip: false }, { key: assetId })
  const paths = files.map(file => joinPath(pathSegments(`${folder}/${file}`)).slice(home.length))
  await (tool ? noteTool(tool, assetId) : noteResource(assetId, userId, paths))
  callScreen('onDBRefresh', assetId)
}

// `home` is what screens put before a path that the database holds.
const inRepository = (repository: string, folderInside: string) => ({ folder: repository + folderInside, home: `${repository}/` })
const onItsOwn = (folder: string) => ({ folder, home: isIos() ? storageRoot() : '' })

/** Such a resource goes into a folder whose scripts never run. */
async function isSharedByColleague(assetId: string, userId: string): Promise<boolean> {
  const [rows = []] = await transaction([
    sql`select 1 from LessonResources where assetId = ${assetId} and UserId = ${userId} and lower(CreatedBy) = 'shared'`,
  ])
  return rows.length > 0
}

async function noteResource(assetId: string, userId: string, paths: readonly string[]): Promise<void> {
  const isIt = sql`assetId = ${assetId} and UserId = ${userId}`
  const [rows = []] = await transaction([sql`select respath from LessonResources where ${isIt}`])
  const path = startFile(paths, ASCIIToString(String(rows[0]?.respath ?? '')))
  await transaction([sql`update LessonResources set Downloaded = '1', IsEncrypted = 0, respath = ${StringToASCII(path)} where ${isIt}`])
}

/** The platform names the file that opens a resource, but not where in the package it lies. */
const startFile = (paths: readonly string[], named: string) =>
  topmostFile(paths, path => pathSegments(path).at(-1) === pathSegments(named).at(-1)) ?? paths[0] ?? ''

const noteTool = (tool: string, assetId: string) =>
  transaction([sql`update ${name(tool === 'Atlas' ? 'Atlas' : 'Toolbox')} set Downloaded = 1 where AssetId = ${assetId}`])
