const GUARD = 'guard'

/** Disables the back key and back swipe. Screens are left through their own controls. */
export function disableBackKey(): void {
  addEventListener('popstate', () => {
    if (history.state !== GUARD) history.forward()
  })
}

/**
 * Browsers pass over entries that were made before the first touch, so the guard is set with it. Every screen sets a new
 * one: with each entry the browser keeps what the frame showed, and the back key would bring an earlier screen back.
 */
export function guardHistoryOnTouch(screen: Window): void {
  const touched = new AbortController()
  const guard = () => {
    touched.abort()
    // Keeps a partner app's token out of the history; the next screen sets the guard instead.
    if (location.hash) return
    history.replaceState(null, '')
    history.pushState(GUARD, '')
  }
  for (const touch of ['pointerup', 'keydown']) screen.addEventListener(touch, guard, { capture: true, signal: touched.signal })
}
