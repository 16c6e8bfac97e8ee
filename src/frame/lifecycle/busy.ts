import { endBusySign, moveBusySign, startBusySign } from './busySign'

let pendingTasks = 0

/**
 * Runs work while the page blocks input and shows that it works. The page is released whether the work succeeds or fails.
 * The ways out stay open (`ui/layout/wayOut.ts`).
 */
export async function busy<Result>(work: () => Promise<Result>): Promise<Result> {
  pendingTasks += 1
  if (pendingTasks === 1) updateBusyState()
  try {
    return await work()
  } finally {
    pendingTasks -= 1
    if (pendingTasks === 0) updateBusyState()
  }
}

/** Like `busy`, but also blocks header, menu and ways out, for work that must not be left half done. */
export const busyWithHeaderLocked = <Result>(work: () => Promise<Result>) => busyWithout(document.body, work)

/** Like `busy`, but also blocks header and menu, whose "Sync" would fetch the same a second time. The ways out stay open. */
export const busyWithSyncLocked = <Result>(work: () => Promise<Result>) => busyWithout(document.querySelector('.header'), work)

const busyWithout = <Result>(part: Element | null, work: () => Promise<Result>) =>
  busy(async () => {
    part?.toggleAttribute('inert', true)
    try {
      return await work()
    } finally {
      part?.toggleAttribute('inert', false)
    }
  })

const reason = document.createElement('output')
setReason('')
// Outside the body, which may be inert, and there from the start: screen readers announce changes.
document.documentElement.append(reason)

/** Shows a message until the work ends. */
export function showBusyMessage(text: string): void {
  if (pendingTasks > 0) setReason(text)
}

function setReason(text: string, { isShown = text !== '' } = {}): void {
  reason.value = text
  reason.className = isShown ? 'busy-reason' : 'busy-reason visually-hidden'
}

/** Tells a screen reader what others see at the tapped control, unless a message says more. */
function announceWork(): void {
  if (!reason.value) setReason('Please wait...', { isShown: false })
}

/** The element to refocus afterwards, since an inert element loses the focus. */
let focused: Element | undefined

/** What is inert because the page is busy. */
let blocked: HTMLElement[] = []

/** Blocks the page as it is drawn now, around its ways out. */
export function blockWhileBusy(): void {
  for (const part of blocked) part.inert = false
  blocked = []
  const main = document.getElementById('mainpage')
  if (main && pendingTasks > 0) block(main)
  moveBusySign()
}

function block(part: HTMLElement): void {
  if (part.inert || part.matches('.way-out')) return
  if (part.querySelector('.way-out')) for (const child of part.children) block(child as HTMLElement)
  else {
    part.inert = true
    blocked.push(part)
  }
}

/** What contains a way out is not inert, and would still take a swipe or a pull. */
document.addEventListener(
  'pointerdown',
  event => {
    const target = event.target as Element
    if (pendingTasks > 0 && target.closest('#mainpage') && !target.closest('.way-out')) event.stopPropagation()
  },
  { capture: true },
)

/**
 * From a blocked field or tab, the Tab key would lead to the next way out, and the Space that was meant for the next field would leave
 * the page. With Shift it leads to what lies before, and from there to every way out.
 */
document.addEventListener('keydown', event => {
  const isBlocked = pendingTasks > 0 && focused?.matches('input, select, textarea, [role=tab]')
  const hasMovedOn = event.target !== document.body && event.target !== focused
  if (isBlocked && !hasMovedOn && event.key === 'Tab' && !event.shiftKey) event.preventDefault()
})

/** The back key leaves a page that waits, as its own way out does. */
export function leaveWait(): void {
  const wayOut = document.querySelector<HTMLElement>('#mainpage .way-out')
  if (pendingTasks > 0 && !document.body.inert) wayOut?.click()
}

/** Applies the busy state to the document. The style sheet and the tests read `data-state`. */
function updateBusyState(): void {
  const isBusy = pendingTasks > 0
  if (isBusy !== blocked.length > 0) {
    if (isBusy) focused = document.querySelector('#mainpage :focus') ?? undefined
    blockWhileBusy()
    if (!isBusy && document.activeElement === document.body && focused instanceof HTMLElement) focused.focus({ preventScroll: true })
  }
  document.documentElement.dataset.state = isBusy ? 'busy' : 'ready'
  if (isBusy) startBusySign(announceWork)
  else {
    setReason('')
    endBusySign()
  }
}
