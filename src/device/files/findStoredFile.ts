import { decodedName, joinPath, pathSegments } from '../../base/files/devicePath'
import { decidingFolders } from '../../base/files/trust'
import { exists, folderIn, isMissing, readStoredFile, storageFolder } from './storedFiles'

/** A file with the path at which it really lies. */
export interface FoundFile {
  path: string
  file: File
}

/**
 * Reads a file whose name may be written in another case, since packages are often made on Windows, or encoded as in a web
 * address. The folders that decide what may run have to match.
 */
export async function findStoredFile(path: string): Promise<FoundFile> {
  try {
    return { path, file: await readStoredFile(path) }
  } catch (error) {
    const found = isMissing(error) && (await findSimilar(pathSegments(path)))
    if (!found) throw error
    return found
  }
}

export const canBeOpened = (path: string) => exists(findStoredFile(path))

async function findSimilar(names: readonly string[]): Promise<FoundFile | undefined> {
  const fixed = decidingFolders(names)
  return search(await folderIn(await storageFolder('files'), fixed), fixed, names.slice(fixed.length))
}

async function search(
  folder: FileSystemDirectoryHandle,
  folderNames: readonly string[],
  [name = '', ...rest]: readonly string[],
): Promise<FoundFile | undefined> {
  const wanted = [name, decodedName(name)].map(spelling => spelling.toLowerCase())
  for await (const entry of folder.values()) {
    if (!wanted.includes(entry.name.toLowerCase())) continue
    const names = [...folderNames, entry.name]
    if (entry.kind === 'file' && !rest.length) return { path: joinPath(names), file: await entry.getFile() }
    const found = entry.kind === 'directory' && rest.length && (await search(entry, names, rest))
    if (found) return found
  }
  return undefined
}
