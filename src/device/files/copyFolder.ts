/*
 * Walks a folder tree in the app's storage and stores its files one after another. An error ends
 * the walk, and what was copied before it stays.
 */
import { joinPath, pathSegments } from '../../base/files/devicePath'
import { storeFile } from './fileJobs'
import { createStoredFolder, folderIn, storageFolder } from './storedFiles'

/** Copies a device folder with its subfolders, replacing files of the same name. */
export async function copyFolder(source: string, target: string): Promise<void> {
  const [from, to] = [pathSegments(source), pathSegments(target)]
  // Whole names are compared: a/b to a/b/c is refused, as is a/b to itself, but a/b to a/bc is
  // allowed.
  if (from.every((name, index) => name === to[index])) throw new Error('A folder cannot be copied into itself.')
  await copyEntries(await folderIn(await storageFolder('files'), from), joinPath(to))
}

async function copyEntries(folder: FileSystemDirectoryHandle, target: string): Promise<void> {
  await createStoredFolder(target)
  for await (const entry of folder.values()) {
    const path = `${target}/${entry.name}`
    await (entry.kind === 'file' ? storeFile(path, await entry.getFile()) : copyEntries(entry, path))
  }
}
