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
let marked: Element | undefined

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
 * Shows that the page works, if that takes long: at the control that started the work, or below the page's content if none did.
 * `announce` runs when the sign appears.
 */
export function startBusySign(announce: () => void): void {
  clearTimeout(timer)
  if (!marked) cause = tapped && performance.now() - tapped.time < TAP_EXPIRY_MS ? tapped.control : undefined
  timer = setTimeout(() => {
    if (!marked) announce()
    mark(signPlace())
  }, DELAY_MS)
}

export function endBusySign(): void {
  clearTimeout(timer)
  timer = setTimeout(mark, BREAK_MS)
}

/** Call it after each drawing, which may have removed the control that shows the sign. */
export function moveBusySign(): void {
  if (marked) mark(signPlace())
}

const signPlace = () => (cause?.getClientRects().length ? cause : document.getElementById('mainpage'))

function mark(place?: Element | null): void {
  marked?.toggleAttribute('data-working', false)
  marked = place ?? undefined
  marked?.toggleAttribute('data-working', true)
}
