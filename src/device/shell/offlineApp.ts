import { delay } from '../../base/time/delay'
import { restartAtNextPage } from './screens'

const SERVICE_WORKER = import.meta.env.DEV ? 'src/serviceWorker.ts' : 'serviceWorker.js'

/** Doubled after each failure: with a full disk, every attempt downloads a file in vain. */
const FIRST_RETRY_MS = 5_000
const LONGEST_RETRY_MS = 60 * 60_000

const workers = navigator.serviceWorker

/** Saved for the reload, because launch values are removed from the URL when they are read. */
const launchAddress = location.href

/** A token signs in once only, so this start cannot be repeated. A new version then takes over when the app is closed. */
const hasPartnerToken = new URLSearchParams(location.hash.slice(1)).has('token')

let retryDelay = FIRST_RETRY_MS
let retryTimer: ReturnType<typeof setTimeout> | undefined

let resolveStart = () => {}
const startEnded = new Promise<void>(resolve => {
  resolveStart = resolve
})

/** Call it once a signed-in teacher's first page shows: an install then uses the connections that start and sign-in needed. */
export const endStart = () => resolveStart()

/** The old version answers its last requests first. On a network that hangs, the app starts without waiting for that. */
const TAKEOVER_TIMEOUT_MS = 5000

/** Returns the new version that waits when the app is opened. One whose download ends later waits for the next start. */
export async function findNewVersion(): Promise<ServiceWorker | null | undefined> {
  const isFirstVisit = !workers.controller
  return isFirstVisit || hasPartnerToken ? undefined : (await workers.getRegistration())?.waiting
}

/**
 * Lets a new version take over, which starts the app again. Call it before the app sends requests: each would keep the old
 * version running. After the timeout, the app starts again at the next page change.
 */
export async function activate(newVersion: ServiceWorker): Promise<void> {
  // While this tab waited for the database, another one that loaded at the same time has activated it.
  if (newVersion.state !== 'installed') startAgain()
  let follow = startAgain
  workers.addEventListener('controllerchange', () => follow(), { once: true })
  newVersion.postMessage('take over')
  await delay(TAKEOVER_TIMEOUT_MS)
  follow = restartAtNextPage
}

function startAgain(): void {
  history.replaceState(history.state, '', launchAddress)
  location.reload()
}

/** Registers the service worker. A failed install, also of a new version, is retried while the app runs and when the network returns. */
export async function installOfflineApp(): Promise<void> {
  addEventListener('online', () => retryTimer && retryInstall())
  await retriedOnFailure(register)
}

async function register(): Promise<ServiceWorkerRegistration> {
  const registration = await workers.register(SERVICE_WORKER, { type: 'module', scope: './' })
  // The browser looks for new versions by itself.
  registration.onupdatefound = () => watchInstall(registration)
  watchInstall(registration)
  return registration
}

function watchInstall({ installing }: ServiceWorkerRegistration): void {
  if (!installing) return
  void startEnded.then(() => installing.postMessage('start ended'))
  installing.onstatechange = () => {
    installing.onstatechange = null
    if (installing.state === 'redundant') retryLater()
    else retryDelay = FIRST_RETRY_MS
  }
}

function retryLater(): void {
  clearTimeout(retryTimer)
  retryTimer = setTimeout(retryInstall, retryDelay)
  retryDelay = Math.min(2 * retryDelay, LONGEST_RETRY_MS)
}

function retryInstall(): void {
  clearTimeout(retryTimer)
  retryTimer = undefined
  void retriedOnFailure(async () => {
    const registration = await register()
    // With a version installed, registering does not look for a newer one.
    if (registration.active) await registration.update()
  })
}

/** Without the network, the browser cannot fetch the service worker's script. */
const retriedOnFailure = <Result>(attempt: () => Promise<Result>) =>
  attempt().catch(error => {
    console.warn('The app could not be installed:', error)
    retryLater()
  })
