import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ExecArrOfQrys } from '../../database/access'
import { checkIsLearningResourceExist, fullPathOf, webLinkIn } from '../resources/repository'
import { isDownloaded, type ListedResource } from './listedResources'

/**
 * Looks for the files of the resources that are marked as downloaded, corrects the rows of their assets, and returns the
 * asset ids whose file is gone. Rejects, without writing, if the device cannot tell.
 */
export async function recheckFiles(resources: readonly ListedResource[], owner = sql`UserId = ${store.get('UserID')}`): Promise<string[]> {
  const stored = resources.filter(resource => isDownloaded(resource) && (resource.isPreloaded || !webLinkIn(resource.path)))
  if (!stored.length) return []
  const exists = await Promise.all(stored.map(({ path, isPreloaded }) => checkIsLearningResourceExist(fullPathOf(path, isPreloaded))))
  const found = stored.filter((_, index) => exists[index]).map(({ assetId }) => assetId)
  const missing = stored.filter((_, index) => !exists[index]).map(({ assetId }) => assetId)
  await ExecArrOfQrys([...marking(found, '1', owner), ...marking(missing, '0', owner)])
  return missing
}

const marking = (assetIds: readonly string[], state: '0' | '1', owner: Sql) =>
  assetIds.length
    ? [sql`update LessonResources set Downloaded = ${state} where assetId in (${assetIds}) and Downloaded <> ${state} and ${owner}`]
    : []
