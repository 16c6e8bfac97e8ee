import { topFolder } from './storedFiles'

type Folder = FileSystemDirectoryHandle

/** Browsers move files, but not folders; TypeScript does not know either. */
interface MovableFile extends FileSystemFileHandle {
  move(folder: Folder, name: string): Promise<void>
}

/**
 * Brings new files in. `fill` puts them into an empty folder, under the paths that they will have; they move from there
 * only when all are complete. So a failure leaves nothing behind, and what stood there before still stands.
 */
export async function writeAtomically<Result>(fill: (parcel: Folder) => Promise<Result>): Promise<Result> {
  const parcel = await openParcel(crypto.randomUUID())
  const result = await fill(parcel.folder).catch(async error => {
    await parcel.discard()
    throw error
  })
  await parcel.deliver()
  return result
}

async function openParcel(id: string) {
  const incoming = await topFolder('incoming')
  const folder = await incoming.getDirectoryHandle(id, { create: true })

  async function deliver(): Promise<void> {
    await incoming.getFileHandle(completeMark(id), { create: true })
    await moveAll(folder, await topFolder('files'))
    await discard()
  }

  /** What the browser does not let go now goes at the next start. */
  async function discard(): Promise<void> {
    for (const name of [completeMark(id), id]) await incoming.removeEntry(name, { recursive: true }).catch(() => {})
  }

  return { folder, deliver, discard }
}

const completeMark = (id: string) => `${id} is complete`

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

/** The app may have been closed while it moved files: the rest follows now. What was not complete then is not kept. */
export async function recoverInterruptedWrites(): Promise<void> {
  const entries = await entriesOf(await topFolder('incoming'))
  const names = entries.map(({ name }) => name)
  const finish = async (id: string) => {
    const parcel = await openParcel(id)
    await (names.includes(completeMark(id)) ? parcel.deliver() : parcel.discard())
  }
  await Promise.all(entries.filter(({ kind }) => kind === 'directory').map(({ name }) => finish(name)))
}

let finished: Promise<void> | undefined

/** Await it before anything is looked up or brought in. */
export function interruptedWritesRecovered(): Promise<void> {
  // Where the browser keeps no files at all, whoever needs them learns it there.
  finished ??= recoverInterruptedWrites().catch(() => {})
  return finished
}
