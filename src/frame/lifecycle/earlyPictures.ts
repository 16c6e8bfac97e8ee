import { filesServed } from '../../base/files/servedAddress'

/**
 * Loads each failed picture once more when the service worker, which serves the stored ones, is installed. On a first visit,
 * pages are drawn before that.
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
  // Errors of pictures do not bubble.
  addEventListener('error', reload, { capture: true })
}
