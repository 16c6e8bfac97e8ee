import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys } from '../../database/access'
import { checkFileOrFolderExistance } from '../../plugin/contentRepository'
import { checkIsLearningResourceExist, exists, fullPathOf, webLinkIn } from '../resources/repository'
import { isDownloaded, type ListedResource } from './listedResources'

/**
 * Looks for the files of the resources that are marked as downloaded, corrects the rows of their assets, and returns the
 * asset ids whose file is gone. Rejects, without writing, if the device cannot tell.
 */
export async function recheckFiles(resources: readonly ListedResource[], owner = sql`UserId = ${store.get('UserID')}`): Promise<string[]> {
  const stored = resources.filter(resource => isDownloaded(resource) && (resource.isPreloaded || !webLinkIn(resource.path)))
  if (!stored.length) return []
  const isFound = await existenceOfEach(stored.map(({ path, isPreloaded }) => fullPathOf(path, isPreloaded)))
  const found = stored.filter((_, index) => isFound[index]).map(({ assetId }) => assetId)
  const missing = stored.filter((_, index) => !isFound[index]).map(({ assetId }) => assetId)
  await ExecArrOfQrys([...marking(found, '1', owner), ...marking(missing, '0', owner)])
  return missing
}

/** Usually all files are there, which one question settles. Only otherwise is each asked for. */
async function existenceOfEach(paths: readonly string[]): Promise<boolean[]> {
  if (await exists(checkFileOrFolderExistance(paths))) return paths.map(() => true)
  return Promise.all(paths.map(checkIsLearningResourceExist))
}

const marking = (assetIds: readonly string[], state: '0' | '1', owner: Sql) =>
  assetIds.length
    ? [sql`update LessonResources set Downloaded = ${state} where assetId in (${assetIds}) and Downloaded <> ${state} and ${owner}`]
    : []
