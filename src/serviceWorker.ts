import { toBase64 } from './base/text/base64'
import { delay } from './base/time/delay'
import { forEachConcurrently } from './device/concurrency/forEachConcurrently'
import { serveFile } from './device/files/serve'
import { fetchWithTimeouts } from './device/network/fetchWithTimeouts'
import { fetchSandboxed, isolateFromOpener, withAppPolicies } from './device/network/sandboxed'

declare const self: ServiceWorkerGlobalScope

interface Shell {
  version: string
  /** The Base64 SHA-256 of each file. */
  files: Record<string, string>
}

interface Route {
  condition: { urlPattern: string; requestMode?: RequestMode }
  source: 'fetch-event' | 'cache'
}

/** `addRoutes` is not in TypeScript's DOM types yet. */
interface InstallEvent extends ExtendableEvent {
  addRoutes?(rules: Route[]): Promise<void>
}

/** Version and files of the app, injected by the build. Undefined in development, where nothing is cached. */
declare const APP_SHELL: Shell | undefined

const { version, files }: Shell = typeof APP_SHELL === 'undefined' ? { version: 'development', files: {} } : APP_SHELL
const CACHE = `app-${version}`
const scope = new URL(self.registration.scope)
const shell = new Map(Object.entries(files).map(([file, hash]) => [new URL(file, scope).href, hash]))
const appDocuments = new Set(['', 'index.html', 'page.html'].map(file => new URL(file, scope).href))

self.addEventListener('install', event => {
  if (version !== 'development') routeAssetsToCache(event)
  event.waitUntil(cacheShell())
})
self.addEventListener('activate', event => event.waitUntil(activate()))

// A new version waits so that it never mixes with the running one; the app activates it at its next start.
self.addEventListener('message', event => {
  if (event.data === 'take over') void self.skipWaiting()
  if (event.data === 'start ended') isAppStarting = false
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
  if ((isGet || request.method === 'HEAD') && pathname.startsWith(`${scope.pathname}files/`))
    return request.mode === 'navigate' ? serveFile(request).then(withAppPolicies) : serveFile(request)
  if (isGet && shell.has(withoutQuery(href))) return fromShell(request)
  // The rest is not the app's own: below `serverPath` lies all that the platform serves, uploads included.
  if (request.mode === 'navigate' && !(isGet && appDocuments.has(withoutQuery(href)))) return fetchSandboxed(request)
  if (version === 'development') return undefined
  if (isGet && pathname.startsWith(`${scope.pathname}assets/`)) return fromEarlierVersion(request)
  return request.destination === 'script' ? Response.error() : undefined
}

/**
 * Adds a static route, where supported, so that assets come from the cache without waking this worker. A cache miss goes
 * to the network unchecked, so the route takes no documents, and no names that a web server may decode into another path.
 */
function routeAssetsToCache(event: InstallEvent): void {
  event.addRoutes?.([
    { condition: { urlPattern: `${scope.pathname}assets/*%*` }, source: 'fetch-event' },
    { condition: { urlPattern: `${scope.pathname}assets/*`, requestMode: 'cors' }, source: 'cache' },
  ])
}

/** Strips query and hash: all pages share one cached document. */
const withoutQuery = (address: string) => address.replace(/[?#].*/, '')

async function fromShell(request: Request): Promise<Response> {
  if (request.destination === 'document') await deleteEarlierVersions().catch(error => console.warn('Old files stay:', error))
  const kept = await caches.open(CACHE).then(cache => cache.match(withoutQuery(request.url)))
  const reply = kept ?? (await fetch(request))
  return request.mode === 'navigate' ? withAppPolicies(reply) : reply
}

/** A version that was replaced runs on until the app starts again, and still loads pages, workers and viewers. */
async function fromEarlierVersion(request: Request): Promise<Response> {
  return (await caches.match(request.url)) ?? (request.destination === 'script' ? Response.error() : fetch(request))
}

/** For the start of the app. Later caches belong to a version that is being installed or waits. */
async function deleteEarlierVersions(): Promise<void> {
  const names = await caches.keys()
  await deleteCaches(names.slice(0, Math.max(names.indexOf(CACHE), 0)))
}

const deleteCaches = (names: readonly string[]) => Promise.all(names.map(name => caches.delete(name)))

/** Browsers open at most six connections per host, and the first start and the sign-in need some of them. */
const CONCURRENCY_DURING_START = 2
const CONCURRENCY = 8

/** Until the page says that its start has ended. */
let isAppStarting = true

async function cacheShell(): Promise<void> {
  // Assets come from any cache. Before the first install, another page of the address may have stored scripts of its own in one.
  if (!self.registration.active) await deleteCaches((await caches.keys()).filter(name => name !== CACHE))
  const cache = await caches.open(CACHE)
  const store = (file: string) => cacheFile(cache, file)
  const files = [...shell.keys()]
  while (isAppStarting && files.length) await forEachConcurrently(CONCURRENCY_DURING_START, files.splice(0, 4), store)
  await forEachConcurrently(CONCURRENCY, files, store)
  // A page of the network's own cannot start the new version, and there is no running app to disturb.
  if (await isAppReplaced()) await self.skipWaiting()
}

/** Waits between the attempts at one file. Together they outlast a short drop; after a longer one, the app installs again. */
const RETRY_DELAYS_MS = [1000, 2000, 4000]

async function cacheFile(cache: Cache, file: string, retryDelays = RETRY_DELAYS_MS, fetched: RequestCache = 'no-cache'): Promise<void> {
  const [retryDelay, ...later] = retryDelays
  try {
    await cache.put(file, (await cachedAsset(file)) ?? (await fetchForCache(file, fetched)))
  } catch (error) {
    if (!retryDelay || (error instanceof DOMException && error.name === 'QuotaExceededError')) throw error
    await delay(retryDelay)
    // The browser's own cache may hold the wrong file.
    await cacheFile(cache, file, later, 'reload')
  }
}

/** Returns the copy of an earlier version or of a failed install for files below `assets`, whose names contain a content hash. */
async function cachedAsset(file: string): Promise<Response | undefined> {
  const kept = file.startsWith(new URL('assets/', scope).href) ? await caches.match(file) : undefined
  return kept && (await isAsBuilt(file, await kept.clone().blob())) ? kept : undefined
}

async function fetchForCache(file: string, cache: RequestCache): Promise<Response> {
  const chunks: BlobPart[] = []
  const reply = await fetchWithTimeouts(file, { cache }, new AbortController(), chunk => void chunks.push(chunk))
  if (!reply.ok) throw new Error(`${file}: status ${reply.status}`)
  const content = new Blob(chunks)
  // A network may answer with a page of its own, such as the sign-in of a Wi-Fi. Stored, it would stand in for the app for good.
  if (!(await isAsBuilt(file, content))) throw new Error(`${file}: not the file of this version`)
  // Drops `Vary`: modules are requested with other headers than here and would miss the cache.
  const headers = new Headers(reply.headers)
  headers.delete('Vary')
  return new Response(content, { headers })
}

async function isAsBuilt(file: string, content: Blob): Promise<boolean> {
  return toBase64(new Uint8Array(await crypto.subtle.digest('SHA-256', await content.arrayBuffer()))) === shell.get(file)
}

async function activate(): Promise<void> {
  // Only the windows of the version before, since this one has claimed none yet.
  const replaced = (await isAppReplaced()) ? await self.clients.matchAll({ type: 'window' }) : []
  await self.clients.claim()
  // Not awaited: the new documents come from this worker, once it is active.
  for (const window of replaced) window.navigate(window.url.replace(/#.*/, '')).catch(() => {})
}

/** Earlier versions did not check their documents, so a device may hold a page of the network's own in place of the app. */
async function isAppReplaced(): Promise<boolean> {
  // The running version's is the oldest: later ones are of failed installs.
  const running = (await caches.keys()).find(name => name.startsWith('app-'))
  if (!running || running === CACHE) return false
  const cache = await caches.open(running)
  const documents = await Promise.all([...appDocuments].map(async address => (await cache.match(address))?.text()))
  return documents.some(text => text !== undefined && !/<script type="module"[^>]* src="\.\/assets\//.test(text))
}
