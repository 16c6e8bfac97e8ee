import { CONTENT_FOLDER } from '../../base/files/paths'
import { store } from '../../base/store/store'
import { CONTENT_IS_LOADING } from '../../base/text/messages'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { Decryption } from '../../plugin/viewers'

/** Returns the path of a readable version of a file. Shows an alert and rejects if there is none. */
export const decryptFile = (path: string, workBookType = '') =>
  busy(() => {
    showBusyMessage(CONTENT_IS_LOADING)
    const chapterFolder = workBookType === 'Ebook' && path.indexOf('.htm') > 0 ? chapterFolderOf(path) : ''
    return Decryption(path, store.get('preLoadedDirectoryPath'), chapterFolder, workBookType)
  })

const CHAPTER_FOLDER = new RegExp(`^.*?${CONTENT_FOLDER}(/[^/]*){3}`)

/** Returns the repository with the three folders below it: class, subject and chapter. A book links to files in there. */
const chapterFolderOf = (path: string) => CHAPTER_FOLDER.exec(path.replaceAll('%20', ' '))?.[0] ?? ''
