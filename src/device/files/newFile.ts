import { pathSegments } from '../../base/files/devicePath'
import { folderIn } from './storedFiles'

/** A file that is being written, which only workers can do in every browser. */
export interface NewFile {
  write(bytes: Uint8Array): void
  close(): void
}

// Chromium never answers when it throws the file away while it opens it.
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
      // On a full device, Chromium answers with a number far too high.
      if (access.write(bytes, { at: size }) !== bytes.byteLength) throw new DOMException('The device is full.', 'QuotaExceededError')
      size += bytes.byteLength
    },
    close: () => access.close(),
  }
}
