import { PAGE_BEGUN, watchContentHistory } from './contentHistory'
import { callScreen } from './screens'
import { ignoresKeys, notePress } from './secondTaps'

const GUARD = 'guard'

/**
 * Keeps the back key and the back swipe from leaving the app. They close the viewer that is on top, or call the screen's `onBackKey`, which
 * only leaves a page that waits unless the page has a handler of its own.
 */
export function disableBackKey(): void {
  addEventListener('popstate', () => {
    if (history.state === GUARD) return
    history.forward()
    closeWhatIsOnTop()
  })
  watchContentHistory(document, guardHistory)
}

/** Closes the viewer, if one is open. Other dialogs wait for an answer. */
function closeWhatIsOnTop(): void {
  if (ignoresKeys()) return
  notePress()
  const dialog = [...document.querySelectorAll<HTMLDialogElement>('dialog[open]')].at(-1)
  if (!dialog) callScreen('onBackKey')
  else if (dialog.matches('.viewer')) dialog.close()
}

/** Adds a history entry for the back key to use up, in place of what lies below it. */
function guardHistory(): void {
  // Keeps a partner app's token out of the history; the next screen sets the guard instead.
  if (location.hash) return
  history.replaceState(null, '')
  history.pushState(GUARD, '')
}

/** Sets the guard at the first touch of a screen or viewer: browsers skip entries that were added without one. */
export function guardHistoryOnTouch(shown: Document | HTMLElement): void {
  const touched = new AbortController()
  const guard = () => {
    touched.abort()
    guardHistory()
  }
  const options = { capture: true, signal: touched.signal }
  // Touches in a frame do not reach what is around it, and a scanned book may be all that the teacher touches.
  const watchFrame = ({ target }: { target: EventTarget | null }) => watch((target as Partial<HTMLIFrameElement>).contentDocument)
  const watch = (content?: Document | HTMLElement | null) => {
    if (!content) return
    for (const touch of ['pointerup', 'keydown']) content.addEventListener(touch, guard, options)
    for (const arrival of [PAGE_BEGUN, 'load']) content.addEventListener(arrival, watchFrame, options)
    // The frames of a page load before the page itself.
    for (const target of content.querySelectorAll('frame, iframe')) watchFrame({ target })
  }
  watch(shown)
}
