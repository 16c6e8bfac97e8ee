import { isMissing, readStoredFile } from './storedFiles'

declare const self: ServiceWorkerGlobalScope

/** The device page's answer: the file, or the name of the error. */
type Answer = File | string

const ANSWER_TIMEOUT_MS = 10_000

/** Reads a stored file in the service worker, through the device page if the worker has no file storage, as in Safari 17. */
export const readInServiceWorker = (path: string) =>
  readStoredFile(path).catch(error => {
    if (isMissing(error)) throw error
    return askDevicePage(path)
  })

async function askDevicePage(path: string): Promise<File> {
  const addresses = ['', 'index.html'].map(file => new URL(file, self.registration.scope).href)
  const clients = await self.clients.matchAll({ includeUncontrolled: true })
  const pages = clients.filter(({ url }) => addresses.includes(url.replace(/[?#].*/, '')))
  if (!pages.length) throw new Error('The app is not open.')
  return new Promise((resolve, reject) => {
    // A page in the background may be suspended.
    setTimeout(reject, ANSWER_TIMEOUT_MS, new Error('No page of the app has answered.'))
    for (const page of pages) {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = ({ data }: MessageEvent<Answer>) =>
        data instanceof File ? resolve(data) : reject(new DOMException('The device page could not read the file.', data))
      page.postMessage(path, [port2])
    }
  })
}

/** Lets the device page read files for a service worker that cannot. */
export function readFilesForServiceWorker(): void {
  navigator.serviceWorker.addEventListener('message', async ({ data: path, ports: [port] }: MessageEvent<string>) => {
    port?.postMessage(await readStoredFile(path).catch((error): Answer => error.name))
  })
}
