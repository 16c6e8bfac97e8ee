/*
 * Runs the jobs that the page posts and reports progress, then either files or a failure, under
 * the id of each job. Jobs are not queued: while one waits, further messages are handled, which is
 * what lets a cancel reach it.
 */
import { NO_FREE_SPACE } from '../../base/text/messages'
import { CANCELLED } from '../../base/wire/cancelled'
import { storage } from '../storage/storage'
import { writeAtomically } from './atomicWrite'
import { fetchPackage, type Package } from './fetchPackage'
import { createFile } from './newFile'
import type { Progress } from './receive'

/** A job that writes files, which some browsers allow only in a worker. */
export type Job = { fetch: Package } | { store: Blob; path: string }

/** A message to the worker. `id` identifies the job in all messages about it. */
export type Order = { id: string; job: Job; storageFolder: string } | { id: string; cancel: true }
export type Report = { id: string } & ({ progress: Progress } | { files: string[] } | { failure: string })

const running = new Map<string, AbortController>()
const report = (message: Report) => self.postMessage(message)

self.onmessage = ({ data }: MessageEvent<Order>) => {
  // The error's message travels back as the failure text. A cancel for a job that has ended finds
  // no entry and does nothing.
  if ('cancel' in data) return running.get(data.id)?.abort(new Error(CANCELLED))
  // The worker has its own copy of the module's state, so the folder must be set before the job
  // starts.
  storage.folder = data.storageFolder
  void runJob(data.id, data.job)
}

async function runJob(id: string, job: Job): Promise<void> {
  const cancellation = new AbortController()
  running.set(id, cancellation)
  try {
    // Only downloads receive the signal; storing a file runs to its end.
    const files =
      'fetch' in job
        ? await fetchPackage(job.fetch, cancellation.signal, progress => report({ id, progress }))
        : await storeFile(job.path, job.store)
    report({ id, files })
  } catch (error) {
    report({ id, failure: errorMessage(error) })
  } finally {
    running.delete(id)
  }
}

const storeFile = (path: string, content: Blob) =>
  writeAtomically(async staging => {
    const file = await createFile(staging, path)
    await content
      .stream()
      .pipeTo(new WritableStream({ write: file.write }))
      .finally(file.close)
    return [path]
  })

function errorMessage(error: unknown): string {
  if (!(error instanceof Error)) return String(error)
  // Only text is sent to the page, so the error's name has to be evaluated here.
  return error.name === 'QuotaExceededError' ? NO_FREE_SPACE : error.message
}
