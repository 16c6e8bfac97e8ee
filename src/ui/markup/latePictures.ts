// Pictures and formulas get their size only after they are drawn, and then move what stands below them.
import { delay } from '../../base/time/delay'
import './latePictures.css'

/** How long a page waits for them. Files on the device need far less. */
const TIMEOUT_MS = 1000

const arriving = new Set<Promise<unknown>>()

/** Lets `draw` block the page until this part has its size. Resolves then, or when it has taken too long. */
export async function awaitSize(part: Promise<unknown>): Promise<void> {
  const end = Promise.race([part.catch(() => {}), delay(TIMEOUT_MS)])
  arriving.add(end)
  await end
  arriving.delete(end)
}

/** Returns what the page must wait for before it takes taps, or undefined if everything has its size. */
export const sizesKnown = (): Promise<unknown> | undefined => (arriving.size ? Promise.all(arriving) : undefined)

/** Gives a picture that comes late, or not at all, a place of fixed size, which it keeps when it arrives. */
export function keepPlaceOf(picture?: Element): void {
  if (!(picture instanceof HTMLImageElement) || picture.complete) return
  const arrival = new Promise<void>(resolve => {
    const end = ({ type }: Event) => {
      picture.classList.toggle('missing', type === 'error')
      resolve()
    }
    for (const type of ['load', 'error']) picture.addEventListener(type, end)
  })
  void awaitSize(arrival).then(() => picture.classList.toggle('late', !picture.naturalWidth))
}
