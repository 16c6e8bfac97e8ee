import { filesServed } from '../../base/files/servedAddress'

/**
 * Loads pictures again that a first visit draws while the service worker, which serves the stored ones, still installs.
 * They appear as soon as it has.
 */
export function reloadEarlyPictures(): void {
  if (navigator.serviceWorker.controller) return
  const failed = new WeakSet<EventTarget>()
  const reload = async ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement) || failed.has(target)) return
    failed.add(target)
    await filesServed()
    const { src } = target
    target.src = src
  }
  // Only the capturing phase passes here.
  addEventListener('error', reload, { capture: true })
}
