import { areShared } from '../../base/schema/resourceTables'
import type { Row } from '../../base/schema/schema'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { checkFileOrFolderExistance } from '../../plugin/contentRepository'
import { checkIsLearningResourceExist, exists, fullPathOf, webLinkIn } from '../resources/repository'
import { isDownloaded, type ListedResource } from './listedResources'

/**
 * Looks for the files of a list's resources that are marked as downloaded, corrects the rows of their assets, and returns the
 * asset ids whose file is gone. Rejects, without writing, if the device cannot tell.
 */
export async function recheckFiles(resources: readonly ListedResource[], owner = sql`UserId = ${store.get('UserID')}`): Promise<string[]> {
  const assetIds = resources.filter(resource => isDownloaded(resource) && !webLinkIn(resource.path)).map(({ assetId }) => assetId)
  const [first] = resources
  if (!first || !assetIds.length) return []
  // A list has the resources of one creator.
  const rows = sql`${owner} and ${areShared(first.isShared)}`
  // The list may be older than a download, which stores where it has put the file.
  const stored = await selectRecords<Row<'LessonResources'>>(sql`
    select assetId, respath from LessonResources where assetId in (${assetIds}) and Downloaded = '1' and ${rows} group by assetId`)
  const isFound = await existenceOfEach(stored.map(({ respath }) => fullPathOf(ASCIIToString(respath))))
  const found = stored.flatMap(({ assetId }, index) => (isFound[index] && assetId) || [])
  const missing = assetIds.filter(assetId => !found.includes(assetId))
  await ExecArrOfQrys([
    takeOverFiles(found, rows),
    sql`update LessonResources set Downloaded = '0' where assetId in (${missing}) and ${rows}`,
  ])
  return missing
}

/** Usually all files are there, which one question settles. Only otherwise is each asked for. */
async function existenceOfEach(paths: readonly string[]): Promise<boolean[]> {
  if (await exists(checkFileOrFolderExistance(paths))) return paths.map(() => true)
  return Promise.all(paths.map(checkIsLearningResourceExist))
}

/** Gives the other rows of these assets the file that one of their rows has. */
const takeOverFiles = (assetIds: readonly string[], rows: Sql) => sql`
  update LessonResources set (Downloaded, respath, IsEncrypted) = ('1', path, encryption)
  from (
    select assetId as foundId, respath as path, IsEncrypted as encryption from LessonResources
    where assetId in (${assetIds}) and Downloaded = '1' and ${rows} group by assetId)
  where assetId = foundId and Downloaded <> '1' and ${rows}`
