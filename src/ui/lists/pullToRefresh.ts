import { html } from 'lit-html'
import { icon } from '../pictures/icons'
import './pullToRefresh.css'

interface Refreshable {
  content: unknown
  /** Reloads the content. Omit it to disable pulling. */
  refresh?: () => Promise<unknown>
}

/** Scroll positions up to this count as the top of the page. */
const NEAR_TOP_PX = 25

/** The pull distance that triggers a refresh; shorter on small screens. */
const refreshThreshold = () => Math.min(100, maxPull() * 0.8)
const maxPull = () => innerHeight / 5

/** Movement up to this still counts as a tap. */
const TAP_SLOP_PX = 10

/** Y position where the current pull started. */
let start: number | undefined
let pulled = 0
let isRefreshing = false

/** Wraps content in pull-to-refresh, with a refresh button for keyboard users. */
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
    if (refresh && isPrimary && !isRefreshing && scrollY <= NEAR_TOP_PX) start = clientY
  }

  function release({ currentTarget }: PointerEvent): Promise<void> | undefined {
    const isLongEnough = pulled >= refreshThreshold()
    resetPull(currentTarget)
    if (isLongEnough) return run()
  }

  return html`
    <div class="refreshable" @pointerdown=${press} @pointermove=${follow} @pointerup=${release} @pointercancel=${cancel} @touchmove=${preventScroll}>
      ${refresh && html`<div class="pull"><button @click=${run}>${icon('sync')}Refresh</button></div>`}
      ${content}
    </div>`
}

function follow({ currentTarget, pointerId, clientY }: PointerEvent): void {
  if (start === undefined) return
  const surface = currentTarget as HTMLElement
  const distance = clientY - start
  // Captures the pointer so that releasing it does not click the element underneath.
  if (distance > TAP_SLOP_PX) surface.setPointerCapture(pointerId)
  pulled = distance > TAP_SLOP_PX ? Math.min(distance, maxPull()) : 0
  surface.style.setProperty('--pulled', `${pulled}px`)
  surface.classList.toggle('far', pulled >= refreshThreshold())
}

const cancel = ({ currentTarget }: PointerEvent) => resetPull(currentTarget)

function resetPull(surface: EventTarget | null): void {
  start = undefined
  pulled = 0
  if (!(surface instanceof HTMLElement)) return
  surface.style.removeProperty('--pulled')
  surface.classList.remove('far')
}

/** Stops the browser from treating the pull as a scroll. */
const preventScroll = (event: TouchEvent) => pulled > 0 && event.cancelable && event.preventDefault()
