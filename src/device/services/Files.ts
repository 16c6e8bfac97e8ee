/*
 * Serves the pages' requests to tidy up downloaded zips and reply folders and to write to the log.
 * Most methods pass their argument straight on; `deleteDownload` alone checks it first.
 */
import { joinPath, pathSegments } from '../../base/files/devicePath'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import type { Services } from '../../plugin/services'
import { appendLogLine } from '../files/logFile'
import { deletePeriodFoldersExcept, deleteReplyFolder, listReplyFolders } from '../files/replyFolders'
import { storageRoot } from '../files/storagePaths'
import { deleteStored } from '../files/storedFiles'
import { deleteAtSchool } from '../sync/fetchReplyZip'

export const Files: Services['Files'] = {
  async deleteDownload([address]) {
    // Taking the address apart and joining it again gives one form of the path. The check and the
    // deletion both use this form, so what is deleted is exactly what was checked.
    const path = joinPath(pathSegments(address))
    // The path comes from a server reply, so it must be checked.
    if (!path.startsWith(storageRoot() + DOWNLOAD_PATH)) throw new Error(`Not a downloaded zip: ${path}`)
    await deleteStored(path)
  },
  deleteAtSchool: ([zipFile]) => deleteAtSchool(zipFile),
  appendLogLine: ([line]) => appendLogLine(line),
  listReplyFolders,
  deleteReplyFolder: ([name]) => deleteReplyFolder(name),
  deletePeriodFoldersExcept: ([keys]) => deletePeriodFoldersExcept(keys),
}
