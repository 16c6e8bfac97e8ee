/** Shorter work shows no sign, so that fast answers do not flicker. */
const DELAY_MS = 500

/** The sign stays during a break of this length between two steps of the same work. */
const BREAK_MS = 100

/** Work that begins later after a tap has another cause. The teacher may have answered a question in between. */
const TAP_EXPIRY_MS = 10_000

/** The control that was used last. */
let tapped: { control: Element; time: number } | undefined

/** The control that started the present work. */
let cause: Element | undefined

/** What shows the sign. */
let marked: Element[] = []

let timer: ReturnType<typeof setTimeout> | undefined

for (const type of ['click', 'input']) document.addEventListener(type, rememberControl, { capture: true })

function rememberControl({ target }: Event): void {
  const control = target instanceof Element && target.closest('a, button, input, select')
  if (!control) return
  // A pop-up closes before the work begins. The control that opened it then shows the sign.
  const isInPopup = control.closest('dialog, [popover]') !== null
  tapped = { control: isInPopup && tapped ? tapped.control : control, time: performance.now() }
}

/**
 * Shows that the page works, if that takes long: at the control that started the work, and on the page if that is a field or missing.
 * `announce` runs when the sign appears.
 */
export function startBusySign(announce: () => void): void {
  clearTimeout(timer)
  if (!marked.length) cause = tapped && performance.now() - tapped.time < TAP_EXPIRY_MS ? tapped.control : undefined
  timer = setTimeout(() => {
    if (!marked.length) announce()
    mark(signPlaces())
  }, DELAY_MS)
}

export function endBusySign(): void {
  clearTimeout(timer)
  timer = setTimeout(mark, BREAK_MS, [])
}

/** Call it after each drawing, which may have removed the control that shows the sign. */
export function moveBusySign(): void {
  if (marked.length) mark(signPlaces())
}

function signPlaces(): Element[] {
  const control = cause?.getClientRects().length ? cause : undefined
  // A field has no room for the ring.
  const page = control?.matches('a, button') ? undefined : document.getElementById('mainpage')
  return [control, page].filter(place => place instanceof Element)
}

function mark(places: Element[]): void {
  for (const place of marked) place.toggleAttribute('data-working', false)
  for (const place of places) place.toggleAttribute('data-working', true)
  marked = places
}
