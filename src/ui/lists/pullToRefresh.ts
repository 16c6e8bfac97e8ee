import { html } from 'lit-html'
import { icon } from '../pictures/icons'
import './pullToRefresh.css'

interface Refreshable {
  content: unknown
  /** Brings the content up to date. Left out while that is not possible; the content then stays where it is. */
  refresh?: () => Promise<unknown>
}

/** Nearer than this, in pixels, the top of the page counts as reached. */
const NEAR_TOP = 25

/** From here on, a pull refreshes. On a low screen a shorter one has to do. */
const longEnough = () => Math.min(100, furthest() * 0.8)
const furthest = () => innerHeight / 5

/** A finger that taps moves, too. */
const TAP = 10

/** Where the finger went down, while it may pull. */
let start: number | undefined
let pulled = 0
let isRefreshing = false

/** Content that is refreshed by pulling it down from the top of the page, or with the button that the Tab key finds above it. */
export function refreshable({ content, refresh }: Refreshable) {
  async function run(): Promise<void> {
    if (!refresh || isRefreshing) return
    isRefreshing = true
    try {
      await refresh()
    } finally {
      isRefreshing = false
    }
  }

  function press({ isPrimary, clientY }: PointerEvent): void {
    if (refresh && isPrimary && !isRefreshing && scrollY <= NEAR_TOP) start = clientY
  }

  function release({ currentTarget }: PointerEvent): Promise<void> | undefined {
    const isLongEnough = pulled >= longEnough()
    letGo(currentTarget)
    if (isLongEnough) return run()
  }

  return html`
    <div class="refreshable" @pointerdown=${press} @pointermove=${follow} @pointerup=${release} @pointercancel=${cancel} @touchmove=${holdPage}>
      ${refresh && html`<div class="pull"><button @click=${run}>${icon('sync')}Refresh</button></div>`}
      ${content}
    </div>`
}

function follow({ currentTarget, pointerId, clientY }: PointerEvent): void {
  if (start === undefined) return
  const surface = currentTarget as HTMLElement
  const distance = clientY - start
  // Or the end of the pull would open what lies under the finger.
  if (distance > TAP) surface.setPointerCapture(pointerId)
  pulled = distance > TAP ? Math.min(distance, furthest()) : 0
  surface.style.setProperty('--pulled', `${pulled}px`)
  surface.classList.toggle('far', pulled >= longEnough())
}

const cancel = ({ currentTarget }: PointerEvent) => letGo(currentTarget)

function letGo(surface: EventTarget | null): void {
  start = undefined
  pulled = 0
  if (!(surface instanceof HTMLElement)) return
  surface.style.removeProperty('--pulled')
  surface.classList.remove('far')
}

/** Or the browser would take the pull for a scroll. */
const holdPage = (event: TouchEvent) => pulled > 0 && event.cancelable && event.preventDefault()
