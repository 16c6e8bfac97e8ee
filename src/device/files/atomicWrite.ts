import { storageFolder } from './storedFiles'

type Folder = FileSystemDirectoryHandle

/** `move` is missing from TypeScript's DOM types. Browsers support it for files only, not for folders. */
interface MovableFile extends FileSystemFileHandle {
  move(folder: Folder, name: string): Promise<void>
}

/**
 * Writes a set of files, all or none. `fill` writes them into an empty staging folder under their final paths, and they
 * are moved into place only when it succeeds. A failure leaves the existing files untouched.
 */
export async function writeAtomically<Result>(fill: (staging: Folder) => Promise<Result>): Promise<Result> {
  const staging = await openStaging(crypto.randomUUID())
  const result = await fill(staging.folder).catch(async error => {
    await staging.discard()
    throw error
  })
  await staging.commit()
  return result
}

async function openStaging(id: string) {
  const incoming = await storageFolder('incoming')
  const folder = await incoming.getDirectoryHandle(id, { create: true })

  async function commit(): Promise<void> {
    await incoming.getFileHandle(completeMarker(id), { create: true })
    await moveAll(folder, await storageFolder('files'))
    await discard()
  }

  /** Deletes the staging folder. Anything that is still locked is deleted at the next start. */
  async function discard(): Promise<void> {
    for (const name of [completeMarker(id), id]) await incoming.removeEntry(name, { recursive: true }).catch(() => {})
  }

  return { folder, commit, discard }
}

const completeMarker = (id: string) => `${id} is complete`

async function moveAll(from: Folder, to: Folder): Promise<void> {
  const move = async (entry: Folder | FileSystemFileHandle) =>
    entry.kind === 'file'
      ? (entry as MovableFile).move(to, entry.name)
      : moveAll(entry, await to.getDirectoryHandle(entry.name, { create: true }))
  await Promise.all((await entriesOf(from)).map(move))
}

async function entriesOf(folder: Folder) {
  const entries = []
  for await (const entry of folder.values()) entries.push(entry)
  return entries
}

/** Finishes writes that were interrupted when the app closed: complete staging folders are moved into place, others are deleted. */
export async function recoverInterruptedWrites(): Promise<void> {
  const entries = await entriesOf(await storageFolder('incoming'))
  const names = entries.map(({ name }) => name)
  const finish = async (id: string) => {
    const staging = await openStaging(id)
    await (names.includes(completeMarker(id)) ? staging.commit() : staging.discard())
  }
  await Promise.all(entries.filter(({ kind }) => kind === 'directory').map(({ name }) => finish(name)))
}

let finished: Promise<void> | undefined

/** Runs the recovery once. Await it before looking up or writing files. */
export function interruptedWritesRecovered(): Promise<void> {
  // If the browser has no file storage, the caller's own file access reports that.
  finished ??= recoverInterruptedWrites().catch(() => {})
  return finished
}
