import { delay } from './base/time/delay'
import { forEachConcurrently } from './device/concurrency/forEachConcurrently'
import { serveFile } from './device/files/serve'
import { fetchWithTimeouts } from './device/network/fetchWithTimeouts'
import { fetchSandboxed, isolateFromOpener } from './device/network/sandboxed'

declare const self: ServiceWorkerGlobalScope

interface Shell {
  version: string
  files: string[]
}

interface Route {
  condition: { urlPattern: string; requestMode?: RequestMode }
  source: 'fetch-event' | { cacheName: string }
}

/** `addRoutes` is not in TypeScript's DOM types yet. */
interface InstallEvent extends ExtendableEvent {
  addRoutes?(rules: Route[]): Promise<void>
}

/** Version and file list of the app, injected by the build. Undefined in development, where nothing is cached. */
declare const APP_SHELL: Shell | undefined

const { version, files }: Shell = typeof APP_SHELL === 'undefined' ? { version: 'development', files: [] } : APP_SHELL
const CACHE = `app-${version}`
const scope = new URL(self.registration.scope)
const shell = new Set(files.map(file => new URL(file, scope).href))
const appDocuments = new Set(['', 'index.html', 'page.html'].map(file => new URL(file, scope).href))

self.addEventListener('install', event => {
  if (version !== 'development') routeAssetsToCache(event)
  event.waitUntil(cacheShell())
})
self.addEventListener('activate', event => event.waitUntil(activate()))

// A new version waits so that it never mixes with the running one; the app activates it at its next start.
self.addEventListener('message', event => {
  if (event.data === 'take over') void self.skipWaiting()
})

self.addEventListener('fetch', event => {
  const response = responseTo(event.request)
  if (response) event.respondWith(event.request.destination === 'document' ? Promise.resolve(response).then(isolateFromOpener) : response)
})

/** Returns nothing for the requests that the browser sends as they are. */
function responseTo(request: Request): Promise<Response> | Response | undefined {
  const { origin, pathname, href } = new URL(request.url)
  if (origin !== scope.origin) return undefined
  const isGet = request.method === 'GET'
  if ((isGet || request.method === 'HEAD') && pathname.startsWith(`${scope.pathname}files/`)) return serveFile(request)
  if (isGet && shell.has(withoutQuery(href))) return fromShell(request)
  // The rest is not the app's own: below `serverPath` lies all that the platform serves, uploads included.
  if (request.mode === 'navigate' && !(isGet && appDocuments.has(withoutQuery(href)))) return fetchSandboxed(request)
  if (request.destination === 'script' && version !== 'development') return Response.error()
  return undefined
}

/**
 * Adds a static route, where supported, so that assets come from the cache without waking this worker. A cache miss goes
 * to the network unchecked, so the route takes no documents, and no names that a web server may decode into another path.
 */
function routeAssetsToCache(event: InstallEvent): void {
  event.addRoutes?.([
    { condition: { urlPattern: `${scope.pathname}assets/*%*` }, source: 'fetch-event' },
    { condition: { urlPattern: `${scope.pathname}assets/*`, requestMode: 'cors' }, source: { cacheName: CACHE } },
  ])
}

/** Strips query and hash: all pages share one cached document. */
const withoutQuery = (address: string) => address.replace(/[?#].*/, '')

async function fromShell(request: Request): Promise<Response> {
  const kept = await caches.open(CACHE).then(cache => cache.match(withoutQuery(request.url)))
  return kept ?? fetch(request)
}

/** Browsers open at most six connections per host, and the first start needs some of them. */
const CONCURRENCY = 2

async function cacheShell(): Promise<void> {
  const cache = await caches.open(CACHE)
  await forEachConcurrently(CONCURRENCY, [...shell], file => cacheFile(cache, file))
}

/** Waits between the attempts at one file. Together they outlast a short drop; after a longer one, the app installs again. */
const RETRY_DELAYS_MS = [1000, 2000, 4000]

async function cacheFile(cache: Cache, file: string, retryDelays = RETRY_DELAYS_MS): Promise<void> {
  const [retryDelay, ...later] = retryDelays
  try {
    await cache.put(file, (await cachedAsset(file)) ?? (await fetchForCache(file)))
  } catch (error) {
    if (!retryDelay || (error instanceof DOMException && error.name === 'QuotaExceededError')) throw error
    await delay(retryDelay)
    await cacheFile(cache, file, later)
  }
}

/** Returns the copy of an earlier version or of a failed install for files below `assets`, whose names contain a content hash. */
const cachedAsset = async (file: string) => (file.startsWith(new URL('assets/', scope).href) ? caches.match(file) : undefined)

async function fetchForCache(file: string): Promise<Response> {
  const chunks: BlobPart[] = []
  const reply = await fetchWithTimeouts(file, { cache: 'no-cache' }, new AbortController(), chunk => void chunks.push(chunk))
  if (!reply.ok) throw new Error(`${file}: status ${reply.status}`)
  // A proxy may answer every request with a page of its own, such as the sign-in of a Wi-Fi.
  if (/\.(?!html)\w+$/.test(file) && reply.headers.get('Content-Type')?.startsWith('text/html')) throw new Error(`${file}: a web page`)
  // Drops `Vary`: modules are requested with other headers than here and would miss the cache.
  const headers = new Headers(reply.headers)
  headers.delete('Vary')
  return new Response(new Blob(chunks), { headers })
}

async function activate(): Promise<void> {
  const names = await caches.keys()
  await Promise.all(names.filter(name => name.startsWith('app-') && name !== CACHE).map(name => caches.delete(name)))
  await self.clients.claim()
}
