import { fileAddress } from './devicePath'

/** Resolves with a file's address once the service worker answers there. On a first visit it may still be installing. */
export async function servedAddress(path: string): Promise<string> {
  const { active } = await navigator.serviceWorker.ready
  if (active?.state === 'activating') await new Promise(resolve => active.addEventListener('statechange', resolve, { once: true }))
  return fileAddress(path)
}
