const SERVICE_WORKER = import.meta.env.DEV ? 'src/serviceWorker.ts' : 'serviceWorker.js'

/** A link or a partner app may have opened this one, and its values leave the address when they are read. */
const launchAddress = location.href

/** A token signs in once only, so this start cannot be repeated. A new version then takes over when the app is closed. */
const hasPartnerToken = new URLSearchParams(location.hash.slice(1)).has('token')

function startAgain(): void {
  history.replaceState(history.state, '', launchAddress)
  location.reload()
}

/**
 * Keeps the app on the device. A new version that has arrived meanwhile takes over now, while the app is starting and
 * nobody has typed anything yet.
 */
export async function installOfflineApp(): Promise<void> {
  const workers = navigator.serviceWorker
  const isFirstVisit = !workers.controller
  const { waiting } = await workers.register(SERVICE_WORKER, { type: 'module', scope: './' })
  if (!waiting || isFirstVisit || hasPartnerToken) return
  workers.addEventListener('controllerchange', startAgain, { once: true })
  waiting.postMessage('take over')
}
