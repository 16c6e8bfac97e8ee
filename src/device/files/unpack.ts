import {
  BlobReader,
  configure,
  ERR_UNSAFE_FILENAME,
  type FileEntry,
  Uint8ArrayReader,
  ZipReader,
} from '@zip.js/zip.js/lib/zip-core-custom.js'
import { withSlashes } from '../../base/files/devicePath'
import { forEachConcurrently } from '../concurrency/forEachConcurrently'
import { createFile } from './newFile'

// This already runs in a worker. The larger chunk size halves the time for large texts.
configure({ useWebWorkers: false, chunkSize: 1 << 20 })

/** A zip up to this size is read at once, which saves several reads from storage for each of its files. */
const SMALL_ZIP_BYTES = 4 << 20

/** Unpacks a zip into a folder and returns the paths of its files. Rejects if it is damaged or has unsafe paths. */
export async function unpack(zip: File, folder: FileSystemDirectoryHandle, signal: AbortSignal): Promise<string[]> {
  if ((await zip.slice(0, 2).text()) !== 'PK') throw new Error('The server sent something else than a zip file.')
  try {
    const files = await filesIn(zip)
    await forEachConcurrently(CONCURRENCY, files, file => unpackFile(file, folder, signal))
    return files.map(file => file.filename)
  } catch (error) {
    signal.throwIfAborted()
    throw userFacingError(error)
  }
}

async function filesIn(zip: File): Promise<FileEntry[]> {
  const reader = zip.size > SMALL_ZIP_BYTES ? new BlobReader(zip) : new Uint8ArrayReader(new Uint8Array(await zip.arrayBuffer()))
  const entries = await new ZipReader(reader).getEntries({ normalizeFilename: withSlashes })
  const files = entries.filter(entry => !entry.directory)
  // If two entries have the same name, the later one wins.
  return [...new Map(files.map(file => [file.filename, file])).values()]
}

async function unpackFile(entry: FileEntry, folder: FileSystemDirectoryHandle, signal: AbortSignal): Promise<void> {
  const file = await createFile(folder, entry.filename)
  await entry.getData(new WritableStream({ write: file.write }), { checkCrc32: true, signal }).finally(file.close)
}

function userFacingError(error: unknown): unknown {
  // Browser errors, such as a full disk, pass through.
  if (error instanceof DOMException) return error
  const isUnsafe = error instanceof Error && error.message === ERR_UNSAFE_FILENAME
  return new Error(isUnsafe ? 'The download was refused: it would write outside of its folder.' : 'The download arrived damaged.', {
    cause: error,
  })
}

/** Opening a file takes longer than writing a small one; four at a time halve the total. */
const CONCURRENCY = 4
