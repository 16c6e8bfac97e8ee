import { type FoundFile, findStoredFile } from './findStoredFile'
import { isMissing } from './storedFiles'

declare const self: ServiceWorkerGlobalScope

/** What the service worker asks of the device page: to read a file, or to open one over the content that links to it. */
export interface FileRequest {
  action: 'read' | 'open'
  path: string
}

/** The device page's answer: the file, or the name of the error. */
export type FileAnswer = FoundFile | string

const ANSWER_TIMEOUT_MS = 10_000

/** Finds a stored file in the service worker, through the device page if the worker has no file storage, as in Safari 17. */
export const findInServiceWorker = (path: string) =>
  findStoredFile(path).catch(error => {
    if (isMissing(error)) throw error
    return askDevicePage(path)
  })

async function askDevicePage(path: string): Promise<FoundFile> {
  const pages = await devicePages()
  if (!pages.length) throw new Error('The app is not open.')
  return new Promise((resolve, reject) => {
    // A page in the background may be suspended.
    setTimeout(reject, ANSWER_TIMEOUT_MS, new Error('No page of the app has answered.'))
    for (const page of pages) {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = ({ data }: MessageEvent<FileAnswer>) =>
        typeof data === 'string' ? reject(new DOMException('The device page could not read the file.', data)) : resolve(data)
      page.postMessage({ action: 'read', path } satisfies FileRequest, [port2])
    }
  })
}

/** Opens a file in the app's viewer. Returns false if the app is not open. */
export async function openInApp(path: string): Promise<boolean> {
  const pages = await devicePages()
  const page = pages.find(({ focused }) => focused) ?? pages[0]
  page?.postMessage({ action: 'open', path } satisfies FileRequest)
  return !!page
}

async function devicePages(): Promise<WindowClient[]> {
  const addresses = ['', 'index.html'].map(file => new URL(file, self.registration.scope).href)
  const clients = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  return clients.filter(({ url }) => addresses.includes(url.replace(/[?#].*/, '')))
}
