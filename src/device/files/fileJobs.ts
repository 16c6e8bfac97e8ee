/*
 * Passes file jobs to a single worker and turns its messages back into promises. Each job is
 * entered in `running` under a random id before its order is posted, and reports find their job by
 * that id. Files or a failure settle the promise, which then removes the entry.
 */
import { CANCELLED } from '../../base/wire/cancelled'
import { crashReason } from '../concurrency/workerClient'
import { storage } from '../storage/storage'
import { interruptedWritesRecovered } from './atomicWrite'
import type { Package } from './fetchPackage'
import type { Job, Order, Report } from './fileWorker'
import type { Progress } from './receive'

interface JobOptions {
  /** The key for `cancelDownloads`. */
  key?: string
  onProgress?(progress: Progress): void
}

interface RunningJob extends JobOptions {
  succeed(files: string[]): void
  fail(error: Error): void
}

const running = new Map<string, RunningJob>()
let worker: Worker | undefined

/** Downloads and unpacks a zip in the file worker, and returns the paths of its files. A failure changes nothing on the device. */
export const download = (wanted: Package, options: JobOptions = {}) => startJob({ fetch: wanted }, options)

/** Writes a file, replacing an existing one. */
export async function storeFile(path: string, content: Blob): Promise<void> {
  await startJob({ store: content, path }, {})
}

/**
 * Reaches those who wait in `untilCancelled`, whose work need not be a job of the worker.
 */
const cancellations = new EventTarget()

export function cancelDownloads(key: string): void {
  // An empty key matches no job, so jobs without a key cannot be cancelled by accident. A job's
  // promise fails only when the worker reports back.
  for (const [id, job] of running) if (key && job.key === key) void postToWorker({ id, cancel: true })
  cancellations.dispatchEvent(new Event(key))
}

/** Ends like `work`, which others may wait for too, or as cancelled once `cancelDownloads` gets the key. */
export function untilCancelled<Result>(key: string, work: Promise<Result>): Promise<Result> {
  // Removes the listener when either side ends, or each finished wait would leave one behind.
  const end = new AbortController()
  const cancelled = new Promise<never>((_, reject) =>
    cancellations.addEventListener(key, () => reject(new Error(CANCELLED)), { signal: end.signal }),
  )
  return Promise.race([work, cancelled]).finally(() => end.abort())
}

function startJob(job: Job, options: JobOptions): Promise<string[]> {
  const id = crypto.randomUUID()
  return new Promise<string[]>((succeed, fail) => {
    running.set(id, { ...options, succeed, fail })
    void postToWorker({ id, job, storageFolder: storage.folder })
  }).finally(() => running.delete(id))
}

async function postToWorker(message: Order): Promise<void> {
  await interruptedWritesRecovered()
  worker ??= startWorker()
  worker.postMessage(message)
}

function startWorker(): Worker {
  const started = new Worker(new URL('./fileWorker.ts', import.meta.url), { type: 'module' })
  started.onmessage = ({ data }: MessageEvent<Report>) => handleReport(data)
  started.onerror = event => {
    started.terminate()
    worker = undefined
    // A crashed worker sends no more reports, so every open job has to fail here or its caller
    // would wait forever.
    for (const { fail } of running.values()) fail(new Error(`Files cannot be written. ${crashReason(event)}`))
  }
  return started
}

function handleReport(report: Report): void {
  const job = running.get(report.id)
  if ('progress' in report) job?.onProgress?.(report.progress)
  else if ('files' in report) job?.succeed(report.files)
  else job?.fail(new Error(report.failure))
}
