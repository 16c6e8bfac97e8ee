import { store } from '../../base/store/store'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { downloadContentFiles } from '../../plugin/Downloader'

interface CommonPackage {
  fileName: string
  busyMessage: string
}

/** Downloads a package that many resources share into the repository, while the page is blocked. */
export const downloadCommonPackage = ({ busyMessage, ...contents }: CommonPackage) =>
  busy(async () => {
    showBusyMessage(busyMessage)
    const address = store.get('SERVER_CONTENT_REPOSITORY') + contents.fileName
    const repositoryPath = store.get('preLoadedDirectoryPath')
    store.set('preLoadedDirectoryPath', await downloadContentFiles({ ...contents, address, repositoryPath }))
  })
