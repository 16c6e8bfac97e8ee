import { fileAddress } from './devicePath'

/** Thrown when the service worker, which serves the stored files, could not be installed yet. The app goes on trying. */
export class NotInstalled extends Error {
  override name = 'NotInstalled'
  override message = 'The app is not complete on this device yet. Please check your connection and try again in a minute.'
}

/** Resolves with a file's address once the service worker answers there. On a first visit it may still be installing. */
export async function servedAddress(path: string): Promise<string> {
  const { active, waiting, installing } = (await navigator.serviceWorker.getRegistration()) ?? {}
  const isInstalled = active || waiting || (installing && (await nextState(installing)) !== 'redundant')
  if (!isInstalled) throw new NotInstalled()
  await filesServed()
  return fileAddress(path)
}

/** Resolves once the service worker serves stored files, however many attempts its install takes. */
export async function filesServed(): Promise<void> {
  const { active } = await navigator.serviceWorker.ready
  if (active?.state === 'activating') await nextState(active)
}

const nextState = (worker: ServiceWorker) =>
  new Promise<ServiceWorkerState>(resolve => worker.addEventListener('statechange', () => resolve(worker.state), { once: true }))
