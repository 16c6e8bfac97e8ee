import { joinPath, pathSegments } from '../../base/files/devicePath'
import {
  APP_FOLDER,
  CONTENT_FOLDER,
  DOCUMENTS_FOLDER,
  EXTRACTED,
  PERIODS_FOLDER,
  RESOURCES_FOLDER,
  SHARED_FOLDER,
} from '../../base/files/paths'
import { isIos } from '../../base/settings/settings'

/** The root of all device paths. On iOS, screens store only the part after "Documents/". */
export const storageRoot = () => (isIos() ? DOCUMENTS_FOLDER : '/storage/')

/** The folder of preloaded content, laid out as on the school's server. */
export const contentRepository = () => storageRoot() + CONTENT_FOLDER

/** Folder for the contents of reply zips, including students' submissions. */
export const extractedFolder = () => `${storageRoot()}${APP_FOLDER}/${EXTRACTED}`

/** The folder in there for files that the teacher has picked; all others hold replies. */
export const CHOSEN = 'Chosen'

/** Where the files of lessons lie: scripts run in the first folder, and never in the second, which is for colleagues' lessons. */
export const lessonFolders = [RESOURCES_FOLDER, SHARED_FOLDER] as const

export type LessonFolder = (typeof lessonFolders)[number]

/** Holds the lesson package that was previewed last. */
export const lessonPreviewFolder = (folder: LessonFolder) => `${storageRoot()}${APP_FOLDER}/${folder}/.LessonPreview/`

export const periodsFolder = (folder: LessonFolder) => `${storageRoot()}${APP_FOLDER}/${folder}/${PERIODS_FOLDER}/`

/** Holds the resources of one period. */
export const periodFolder = (folder: LessonFolder, key: string) => `${periodsFolder(folder)}${packageName(key)}/`

export interface DownloadPaths {
  zip: string
  extracted: string
  resource: string
  sharedResource: string
}

/**
 * Returns the paths of a downloaded zip and of its unpacked contents. They are siblings with the same name, so that
 * screens can derive one from the other.
 */
export function downloadPathsOf(downloadFolder: string, fileName: string): DownloadPaths {
  const folder = pathSegments(storageRoot() + downloadFolder)
  const name = packageName(fileName)
  const siblingFolder = (sibling: string) => joinPath([...folder.slice(0, -1), sibling, name, ''])
  return {
    zip: joinPath([...folder, `${name}.zip`]),
    extracted: siblingFolder(EXTRACTED),
    resource: siblingFolder(RESOURCES_FOLDER),
    sharedResource: siblingFolder(SHARED_FOLDER),
  }
}

/** Returns the zip's base name. Names come from the server, so folders are stripped and "." and ".." are refused. */
function packageName(fileName: string): string {
  const lastPart = fileName.split(/[/\\]/).at(-1) ?? ''
  const name = lastPart.replaceAll('%20', ' ').replace(/\.zip$/i, '')
  if (['', '.', '..'].includes(name)) throw new Error(`A download cannot be named "${fileName}".`)
  return name
}
