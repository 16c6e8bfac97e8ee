import { keepPlace } from '../../plugin/app'
import { readScrolling, restoreScrolling, type Scrolling } from './scrolling'

/** What a page has again after Back and Exit. After any other way it begins at its top. */
interface Place {
  scrolling: Scrolling
  choices: object
}

let readChoices = (): object => ({})
let restored: Place | undefined

/** Hands this page's place to the device, which keeps it in the back stack. */
export const storePlace = () => keepPlace(JSON.stringify({ scrolling: readScrolling(), choices: readChoices() } satisfies Place))

/** Called once, before the page's module runs. */
export function restorePlace(stored: string): void {
  const place: Place = JSON.parse(stored)
  restored = place
  restoreScrolling(place.scrolling)
}

/**
 * Keeps what the teacher has chosen on the page and no stored key holds, such as a tab. Returns the choices with which the page was
 * left, if this is a return to it. A page calls it once.
 */
export function keepChoices<Choices extends object>(read: () => Choices): Partial<Choices> {
  readChoices = read
  return (restored?.choices ?? {}) as Partial<Choices>
}
