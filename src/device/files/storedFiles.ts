import { pathSegments } from '../../base/files/devicePath'
import { storage } from '../storage/storage'

type Folder = FileSystemDirectoryHandle

/** `files` is what screens see; `incoming` is what is not complete yet. */
export async function topFolder(name: 'files' | 'incoming'): Promise<Folder> {
  const browser = await navigator.storage.getDirectory()
  return folderIn(browser, [storage.folder, name], { create: true })
}

export async function folderIn(top: Folder, names: readonly string[], options?: FileSystemGetDirectoryOptions): Promise<Folder> {
  let folder = top
  for (const name of names) folder = await folder.getDirectoryHandle(name, options)
  return folder
}

export async function fileIn(top: Folder, path: string): Promise<File> {
  const { folder, name } = await placeOf(top, path)
  const file = await folder.getFileHandle(name)
  return file.getFile()
}

/** Takes files and folders; what is not there counts as deleted. */
export async function deleteIn(top: Folder, path: string): Promise<void> {
  await found(placeOf(top, path).then(({ folder, name }) => folder.removeEntry(name, { recursive: true })))
}

export const readStoredFile = async (path: string) => fileIn(await topFolder('files'), path)
export const deleteStored = async (path: string) => deleteIn(await topFolder('files'), path)

export async function createStoredFolder(path: string): Promise<void> {
  await folderIn(await topFolder('files'), pathSegments(path), { create: true })
}

export async function filesIn(path: string): Promise<File[]> {
  const files = []
  const folder = await folderIn(await topFolder('files'), pathSegments(path))
  for await (const entry of folder.values()) if (entry.kind === 'file') files.push(await entry.getFile())
  return files
}

/** Whether there is a file or a folder. */
export async function isStored(path: string): Promise<boolean> {
  const files = await topFolder('files')
  return (await found(fileIn(files, path))) || found(folderIn(files, pathSegments(path)))
}

async function placeOf(top: Folder, path: string): Promise<{ folder: Folder; name: string }> {
  const names = pathSegments(path)
  const name = names.pop()
  if (!name) throw new Error('The path of a file is missing.')
  return { folder: await folderIn(top, names), name }
}

const found = (search: Promise<unknown>) =>
  search.then(
    () => true,
    error => {
      if (isMissing(error)) return false
      throw error
    },
  )

/** Where a path takes a file for a folder, or the other way round, there is nothing at its end. */
export const isMissing = (error: unknown) => error instanceof DOMException && ['NotFoundError', 'TypeMismatchError'].includes(error.name)
