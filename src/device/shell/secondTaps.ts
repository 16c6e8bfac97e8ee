import './secondTaps.css'

// A double tap, or a key pressed twice, means what the teacher sees at the first press. The second press must not act on what that
// has brought up: a page, a pop-up, what lies behind a closed one, or the next student.

/** Nobody reacts faster to what has appeared, so an earlier press was meant for what was there before. */
const REACTION_MS = 200

interface Press {
  /** When the finger or the key went down. */
  time: number
  control?: Element
  /** Where the finger was. Keys have no place. */
  place?: { x: number; y: number }
}

let last: Press = { time: Number.NEGATIVE_INFINITY }
let touchTime = 0
let ignoredUntil = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** Covers the place of the last tap and no more, so that a quick tap elsewhere counts. */
const shield = document.createElement('div')
shield.className = 'second-tap-shield'
// The page below keeps the focus.
shield.addEventListener('mousedown', event => event.preventDefault())

/** Ignores second taps and presses in a window: the device's own, or a screen's. */
export function ignoreSecondTaps({ document }: Window): void {
  document.addEventListener('pointerdown', () => (touchTime = performance.now()), { capture: true })
  document.addEventListener('click', noteClick, { capture: true })
  document.addEventListener('keydown', takeKey, { capture: true })
  // A list of filters opens and closes without a change of the document.
  document.addEventListener('beforetoggle', ignoreSecondPress, { capture: true })
  new MutationObserver(noticeChange).observe(document, {
    subtree: true,
    childList: true,
    attributeFilter: ['open', 'data-position', 'data-download'],
  })
}

function noteClick({ target, detail, clientX, clientY }: MouseEvent): void {
  if (target === shield) return
  // A button stays when only its icon changes.
  notePress(controlAt(target) ?? (target as Element))
  // A click that comes from a key or a screen reader counts no taps, and has no place.
  if (detail) Object.assign(last, { time: touchTime, place: { x: clientX, y: clientY } })
}

/** Every press that counts ends the time for second ones. */
export function notePress(control?: Element): void {
  last = { time: performance.now(), control }
  stopIgnoring()
}

function takeKey(event: KeyboardEvent): void {
  const pressed = event.key === 'Enter' || event.key === ' ' ? controlAt(event.target) : undefined
  // In a field, which gets the focus back from a closed pop-up, Enter would begin a line. A space may belong to the text.
  const isSecond = (pressed || event.key === 'Enter') && ignoresKeys()
  if (isSecond || (pressed && event.repeat)) event.preventDefault()
  else notePress(pressed)
}

const controlAt = (target: EventTarget | null) => (target as Element).closest('a, button, summary') ?? undefined

/** Whether a key that is pressed now would be the second press. */
export const ignoresKeys = () => !last.place && performance.now() < ignoredUntil

function noticeChange(changes: MutationRecord[]): void {
  const isControlGone = last.control !== undefined && !isShown(last.control)
  if (isControlGone) last.control = undefined
  if (isControlGone || changes.some(changesMeaning)) ignoreSecondPress()
}

/** A page that was left has no window any more. */
const isShown = ({ isConnected, ownerDocument }: Element) => isConnected && ownerDocument.defaultView !== null

/** A pop-up has opened or closed, or the control that was pressed now does something else. */
const changesMeaning = ({ type, target }: MutationRecord) =>
  type === 'attributes' && ((target as Element).matches('dialog') || target.contains(last.control ?? null))

function ignoreSecondPress(): void {
  const now = performance.now()
  ignoredUntil = Math.max(last.time + doubleTapTime(), now + REACTION_MS)
  clearTimeout(timer)
  timer = setTimeout(stopIgnoring, ignoredUntil - now)
  if (!last.place) return
  shield.style.left = `${last.place.x}px`
  shield.style.top = `${last.place.y}px`
  // Outside of an open dialog it would be inert.
  const front = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
  if (shield.parentElement !== front) front.append(shield)
}

function stopIgnoring(): void {
  clearTimeout(timer)
  ignoredUntil = 0
  shield.remove()
}

const doubleTapTime = () => Number.parseFloat(getComputedStyle(document.documentElement).getPropertyValue('--double-tap')) * 1000
