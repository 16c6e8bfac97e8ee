import { findStoredFile } from '../files/findStoredFile'
import type { FileAnswer, FileRequest } from '../files/workerFiles'
import { openFile } from '../viewers/openFile'

/** Reads files for a service worker that cannot, and opens those that content links to. */
export function answerServiceWorker(): void {
  navigator.serviceWorker.addEventListener('message', async ({ data: { action, path }, ports: [port] }: MessageEvent<FileRequest>) => {
    if (action === 'open') await openFile(path, '')
    else port?.postMessage(await findStoredFile(path).catch((error): FileAnswer => error.name))
  })
}
