import { pathSegments } from './devicePath'
import { APP_FOLDER, CONTENT_FOLDER, RESOURCES_FOLDER } from './paths'

const TRUSTED_FOLDERS = ['storage', 'storage/Documents'].flatMap(root => [
  `${root}/${CONTENT_FOLDER}/`,
  `${root}/${APP_FOLDER}/${RESOURCES_FOLDER}/`,
])

/** The first folders of a path, down to the one that decides whether its scripts may run. */
export function decidingFolders(names: readonly string[]): string[] {
  const root = names[1] === 'Documents' ? 2 : 1
  return names.slice(0, names[root] === APP_FOLDER ? root + 2 : root + 1)
}

/**
 * Whether the scripts of a stored file may run. They would have the app's origin, and with it the teacher's data, so only
 * what the school publishes and the teacher's own resources are trusted. Students' work, what colleagues share and every
 * other folder are not.
 */
export function isTrustedFile(path: string): boolean {
  const normalised = pathSegments(path).join('/')
  return TRUSTED_FOLDERS.some(folder => normalised.startsWith(folder))
}
