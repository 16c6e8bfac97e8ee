import { joinPath, pathSegments } from '../../base/files/devicePath'
import { APP_FOLDER, CONTENT_FOLDER, EXTRACTED, RESOURCES_FOLDER, SHARED_FOLDER } from '../../base/files/paths'
import { isIos } from '../../base/settings/settings'

/** The folder above all others. On iOS, screens keep of a path only what follows "Documents/". */
export const storageRoot = () => (isIos() ? '/storage/Documents/' : '/storage/')

/** Content that the school offers to everybody, in the folders in which its server keeps it. */
export const contentRepository = () => storageRoot() + CONTENT_FOLDER

/** For what was in the zips that replies name. What students handed in is among it. */
export const extractedFolder = () => `${storageRoot()}${APP_FOLDER}/${EXTRACTED}`

/** The folder in there for files that the teacher has picked; all others hold replies. */
export const CHOSEN = 'Chosen'

export interface DownloadPaths {
  zip: string
  extracted: string
  resource: string
  sharedResource: string
}

/** Where a downloaded zip lies, and where what was in it: side by side and named alike, so that screens find one from the other. */
export function downloadPathsOf(downloadFolder: string, fileName: string): DownloadPaths {
  const folder = pathSegments(storageRoot() + downloadFolder)
  const name = packageName(fileName)
  const besides = (sibling: string) => joinPath([...folder.slice(0, -1), sibling, name, ''])
  return {
    zip: joinPath([...folder, `${name}.zip`]),
    extracted: besides(EXTRACTED),
    resource: besides(RESOURCES_FOLDER),
    sharedResource: besides(SHARED_FOLDER),
  }
}

/** Names come from the server. Only the last part counts, and it must not lead to another folder. */
function packageName(fileName: string): string {
  const lastPart = fileName.split(/[/\\]/).at(-1) ?? ''
  const name = lastPart.replaceAll('%20', ' ').replace(/\.zip$/i, '')
  if (['', '.', '..'].includes(name)) throw new Error(`A download cannot be named "${fileName}".`)
  return name
}
