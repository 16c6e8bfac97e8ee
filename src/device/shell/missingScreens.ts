import { showNotice } from './notice'

let hasBegun = false

/** Every screen connects to the device as soon as its script runs. */
export function noteBeginning(): void {
  hasBegun = true
}

/** On a bad network a screen's document or script may not come, and the teacher would look at an empty page for ever. */
export function tellMissingScreens(): void {
  document.querySelector('iframe')?.addEventListener('load', () => {
    if (!hasBegun) showNotice({ title: 'This page could not be loaded', text: 'Please check your connection.', button: 'Try again' })
    hasBegun = false
  })
}
