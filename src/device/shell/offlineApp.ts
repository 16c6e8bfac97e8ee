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

/** The old version answers its last requests first. On a network that hangs, this lasts until the teacher is at work in the app. */
function followNewVersion(): void {
  if (navigator.userActivation?.hasBeenActive) restartAtNextPage()
  else startAgain()
}

function startAgain(): void {
  history.replaceState(history.state, '', launchAddress)
  location.reload()
}

/**
 * Registers the service worker. A waiting new version is activated now, during the start, before anything has been typed.
 * A failed install, also of a new version, is retried while the app runs and when the network returns.
 */
export async function installOfflineApp(): Promise<void> {
  const isFirstVisit = !workers.controller
  addEventListener('online', () => retryTimer && retryInstall())
  const registration = await retriedOnFailure(register)
  if (!registration?.waiting || isFirstVisit || hasPartnerToken) return
  workers.addEventListener('controllerchange', followNewVersion, { once: true })
  registration.waiting.postMessage('take over')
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
