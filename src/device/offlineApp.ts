const SERVICE_WORKER = import.meta.env.DEV ? 'src/serviceWorker.ts' : 'serviceWorker.js'

/**
 * Keeps the app on the device. A new version that has arrived meanwhile takes over now, while the app is starting and
 * nobody has typed anything yet.
 */
export async function installOfflineApp(): Promise<void> {
  const workers = navigator.serviceWorker
  const isFirstVisit = !workers.controller
  const { waiting } = await workers.register(SERVICE_WORKER, { type: 'module', scope: './' })
  if (!waiting || isFirstVisit) return
  workers.addEventListener('controllerchange', () => location.reload(), { once: true })
  waiting.postMessage('take over')
}
