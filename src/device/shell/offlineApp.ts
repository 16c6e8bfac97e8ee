const SERVICE_WORKER = import.meta.env.DEV ? 'src/serviceWorker.ts' : 'serviceWorker.js'

/** Saved for the reload, because launch values are removed from the URL when they are read. */
const launchAddress = location.href

/** A token signs in once only, so this start cannot be repeated. A new version then takes over when the app is closed. */
const hasPartnerToken = new URLSearchParams(location.hash.slice(1)).has('token')

function startAgain(): void {
  history.replaceState(history.state, '', launchAddress)
  location.reload()
}

/** Registers the service worker. A waiting new version is activated now, during the start, before anything has been typed. */
export async function installOfflineApp(): Promise<void> {
  const workers = navigator.serviceWorker
  const isFirstVisit = !workers.controller
  const { waiting } = await workers.register(SERVICE_WORKER, { type: 'module', scope: './' })
  if (!waiting || isFirstVisit || hasPartnerToken) return
  workers.addEventListener('controllerchange', startAgain, { once: true })
  waiting.postMessage('take over')
}
