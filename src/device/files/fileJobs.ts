import { storage } from '../storage/storage'
import { interruptedWritesRecovered } from './atomicWrite'
import type { Package } from './fetchPackage'
import type { Job, Order, Report } from './fileWorker'
import type { Progress } from './receive'

interface Manner {
  /** `cancelDownloads` finds a download by it. */
  key?: string
  tell?(progress: Progress): void
}

interface RunningJob extends Manner {
  succeed(files: string[]): void
  fail(error: Error): void
}

const running = new Map<string, RunningJob>()
let worker: Worker | undefined

/** Downloads and unpacks a zip, and answers with the paths of its files. When it fails, everything on the device is as it was. */
export const download = (wanted: Package, manner: Manner = {}) => give({ fetch: wanted }, manner)

/** Writes a file, in place of an earlier one. */
export async function storeFile(path: string, content: Blob): Promise<void> {
  await give({ store: content, path }, {})
}

export function cancelDownloads(key: string): void {
  for (const [id, job] of running) if (key && job.key === key) void order({ id, cancel: true })
}

function give(job: Job, manner: Manner): Promise<string[]> {
  const id = crypto.randomUUID()
  return new Promise<string[]>((succeed, fail) => {
    running.set(id, { ...manner, succeed, fail })
    void order({ id, job, storageFolder: storage.folder })
  }).finally(() => running.delete(id))
}

async function order(message: Order): Promise<void> {
  await interruptedWritesRecovered()
  worker ??= startWorker()
  worker.postMessage(message)
}

function startWorker(): Worker {
  const started = new Worker(new URL('./fileWorker.ts', import.meta.url), { type: 'module' })
  started.onmessage = ({ data }: MessageEvent<Report>) => take(data)
  started.onerror = ({ message }) => {
    started.terminate()
    worker = undefined
    for (const { fail } of running.values()) fail(new Error(`Files cannot be written. ${message ?? ''}`))
  }
  return started
}

function take(report: Report): void {
  const job = running.get(report.id)
  if ('progress' in report) job?.tell?.(report.progress)
  else if ('files' in report) job?.succeed(report.files)
  else job?.fail(new Error(report.failure))
}
