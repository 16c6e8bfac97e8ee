import { INSERT_TO_DB_IN_NATIVE } from '../../base/codes/downloadStates'
import { joinPath, pathSegments } from '../../base/files/devicePath'
import { store } from '../../base/store/store'
import type { Reply } from '../../base/wire/reply'
import { xml } from '../../base/wire/xml'
import type { KeyList } from '../../plugin/Downloader'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import type { LearningResourceDetails } from './resourceDetails'

/** Asks the server where the package of a resource or tool is. The asset id is the key for cancelling. */
export function requestPackage({ table, assetId, path, isPreLoadedAsset }: LearningResourceDetails): Promise<Reply> {
  const userId = store.get('UserID')
  if (table === 'LessonResources') {
    const resource = xml`<LearningResource userid="${userId}" assetids="${assetId}" isPreloaded="${Number(isPreLoadedAsset)}"></LearningResource>`
    const isZipRequired = isPreLoadedAsset ? 0 : 1
    return sendGeneralWebServiceRequest(xml`<LearningResources>${resource}</LearningResources>`, { isZipRequired, requestKey: assetId })
  }
  const tool = xml`<DownloadLearningTool userID="${userId}" assetID="${assetId}" isPreloaded="1" lastSyncTime="" assetPath="${path}"/>`
  const options = { isZipRequired: 0, method: 'DownloadLearningTools', requestKey: assetId } as const
  return sendGeneralWebServiceRequest(xml`<DownloadLearningTools>${tool}</DownloadLearningTools>`, options)
}

const TABLE_IN_KEY = { LessonResources: '', Atlas: 'Atlas', Toolbox: 'ToolBox' }

/** Returns the request key that tells the device where to unpack the package and which rows to mark as downloaded. */
export function packageRequestKey({ table, assetId, path, isPreLoadedAsset, isShared }: LearningResourceDetails): KeyList {
  const isPreloaded = isPreLoadedAsset || table !== 'LessonResources'
  const key = [assetId, INSERT_TO_DB_IN_NATIVE, isPreloaded ? '1' : '0', isShared ? 'Shared' : '', '', store.get('preLoadedDirectoryPath')]
  return isPreloaded ? [...key, folderOf(path), TABLE_IN_KEY[table]] : [...key, '']
}

const folderOf = (path: string) => joinPath(pathSegments(path).slice(0, -1))
