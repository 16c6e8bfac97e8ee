import { pathSegments } from '../../base/files/devicePath'
import { folderIn } from './storedFiles'

/** A file open for writing. Works only in a worker. */
export interface NewFile {
  write(bytes: Uint8Array): void
  close(): void
}

// Keeps handles alive while they open: Chromium never resolves the call if the handle is garbage-collected meanwhile.
const opening = new Set<FileSystemFileHandle>()

export async function createFile(top: FileSystemDirectoryHandle, path: string): Promise<NewFile> {
  const names = pathSegments(path)
  const name = names.pop() ?? ''
  const folder = await folderIn(top, names, { create: true })
  const file = await folder.getFileHandle(name, { create: true })
  opening.add(file)
  const access = await file.createSyncAccessHandle().finally(() => opening.delete(file))
  let size = 0
  return {
    write(bytes) {
      // On a full disk, Chromium returns a far too large byte count instead of throwing.
      if (access.write(bytes, { at: size }) !== bytes.byteLength) throw new DOMException('The device is full.', 'QuotaExceededError')
      size += bytes.byteLength
    },
    close: () => access.close(),
  }
}
