import { ignoresTaps } from './busy'

/**
 * Does for keys what the class "ignores-double-tap" does for taps: a second press right after the first does nothing, and neither
 * does a key that is held down.
 */
export function ignoreDoublePresses(): void {
  document.addEventListener('keydown', event => {
    const control = event.target instanceof Element && event.target.closest('.ignores-double-tap')
    if (!control || (event.key !== 'Enter' && event.key !== ' ')) return
    if (event.repeat || ignoresTaps(control)) event.preventDefault()
  })
}
