const GUARD = 'guard'

/** The back key and the swipe back do nothing in the app: screens are left through their own controls. */
export function disableBackKey(): void {
  addEventListener('popstate', () => {
    if (history.state !== GUARD) history.forward()
  })
}

/** Browsers pass over entries that were made before the first touch, so the guard is set with it. */
export function guardHistoryOnTouch(screen: Window): void {
  const guard = () => {
    if (history.state !== GUARD) history.pushState(GUARD, '')
  }
  for (const touch of ['pointerup', 'keydown']) screen.addEventListener(touch, guard, { once: true, capture: true })
}
