import { pathSegments } from '../../base/files/devicePath'
import { storage } from '../storage/storage'

type Folder = FileSystemDirectoryHandle

/** These folders are never deleted, and finding one takes three round trips to the browser's storage. */
const topFolders = new Map<string, Folder>()

/** Returns a top-level folder: `files` holds what screens see, `incoming` holds unfinished writes. */
export async function storageFolder(name: 'files' | 'incoming'): Promise<Folder> {
  const names = [storage.folder, name]
  const key = names.join('/')
  const folder = topFolders.get(key) ?? (await folderIn(await navigator.storage.getDirectory(), names, { create: true }))
  topFolders.set(key, folder)
  return folder
}

export async function folderIn(top: Folder, names: readonly string[], options?: FileSystemGetDirectoryOptions): Promise<Folder> {
  let folder = top
  for (const name of names) folder = await folder.getDirectoryHandle(name, options)
  return folder
}

export async function fileIn(top: Folder, path: string): Promise<File> {
  const { folder, name } = await parentAndName(top, path)
  const file = await folder.getFileHandle(name)
  return file.getFile()
}

/** Deletes a file or folder. Succeeds if it does not exist. */
export async function deleteIn(top: Folder, path: string): Promise<void> {
  await exists(parentAndName(top, path).then(({ folder, name }) => folder.removeEntry(name, { recursive: true })))
}

export const readStoredFile = async (path: string) => fileIn(await storageFolder('files'), path)
export const deleteStored = async (path: string) => deleteIn(await storageFolder('files'), path)

export async function createStoredFolder(path: string): Promise<void> {
  await folderIn(await storageFolder('files'), pathSegments(path), { create: true })
}

export async function filesIn(path: string): Promise<File[]> {
  const files = []
  const folder = await folderIn(await storageFolder('files'), pathSegments(path))
  for await (const entry of folder.values()) if (entry.kind === 'file') files.push(await entry.getFile())
  return files
}

/** Whether a file or folder exists at the path. */
export const isStored = (path: string) => areStored([path])

/** Whether a file or folder exists at every path. Folders that several paths share are looked up once. */
export async function areStored(paths: readonly string[]): Promise<boolean> {
  const folders = new Map([['', storageFolder('files')]])

  function folderAt(names: readonly string[]): Promise<Folder> {
    const key = names.join('/')
    const folder = folders.get(key) ?? folderAt(names.slice(0, -1)).then(parent => folderIn(parent, names.slice(-1)))
    folders.set(key, folder)
    return folder
  }

  async function isEntry(path: string): Promise<boolean> {
    const names = pathSegments(path)
    const name = names.at(-1)
    if (!name) throw new Error('The path of a file is missing.')
    return (await exists(folderAt(names.slice(0, -1)).then(parent => parent.getFileHandle(name)))) || exists(folderAt(names))
  }

  return (await Promise.all(paths.map(isEntry))).every(Boolean)
}

async function parentAndName(top: Folder, path: string): Promise<{ folder: Folder; name: string }> {
  const names = pathSegments(path)
  const name = names.pop()
  if (!name) throw new Error('The path of a file is missing.')
  return { folder: await folderIn(top, names), name }
}

/** Whether a search finds something. Rejects if it fails for another reason. */
export const exists = (search: Promise<unknown>) =>
  search.then(
    () => true,
    error => {
      if (isMissing(error)) return false
      throw error
    },
  )

/** Whether the error means "not found". A file in place of a folder, or the reverse, counts too. */
export const isMissing = (error: unknown) => error instanceof DOMException && ['NotFoundError', 'TypeMismatchError'].includes(error.name)
