import { CANCELLED } from '../../base/wire/cancelled'
import { storage } from '../storage/storage'
import { writeAtomically } from './atomicWrite'
import { fetchPackage, type Package } from './fetchPackage'
import { createFile } from './newFile'
import type { Progress } from './receive'

/** What only a worker can do in every browser: writing files. */
export type Job = { fetch: Package } | { store: Blob; path: string }

/** `id` names the job in all that is said about it. */
export type Order = { id: string; job: Job; storageFolder: string } | { id: string; cancel: true }
export type Report = { id: string } & ({ progress: Progress } | { files: string[] } | { failure: string })

const running = new Map<string, AbortController>()
const report = (message: Report) => self.postMessage(message)

self.onmessage = ({ data }: MessageEvent<Order>) => {
  if ('cancel' in data) return running.get(data.id)?.abort(new Error(CANCELLED))
  storage.folder = data.storageFolder
  void carryOut(data.id, data.job)
}

async function carryOut(id: string, job: Job): Promise<void> {
  const cancellation = new AbortController()
  running.set(id, cancellation)
  try {
    const files =
      'fetch' in job
        ? await fetchPackage(job.fetch, cancellation.signal, progress => report({ id, progress }))
        : await storeFile(job.path, job.store)
    report({ id, files })
  } catch (error) {
    report({ id, failure: inWords(error) })
  } finally {
    running.delete(id)
  }
}

const storeFile = (path: string, content: Blob) =>
  writeAtomically(async parcel => {
    const file = await createFile(parcel, path)
    await content
      .stream()
      .pipeTo(new WritableStream({ write: file.write }))
      .finally(file.close)
    return [path]
  })

function inWords(error: unknown): string {
  if (!(error instanceof Error)) return String(error)
  return error.name === 'QuotaExceededError' ? 'There is not enough free space on this device.' : error.message
}
