/*
 * Turns input of several kinds into calls of one function, zoomTo, which limits the zoom, resizes
 * the content through a style property, scrolls and redraws the buttons. The current zoom lives in
 * the closure and is changed there alone. The listeners end when the closed signal aborts,
 * including the one for keys, which sits on the document.
 */
import { html, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import type { ViewerOverlay } from './viewer'

const MAX_ZOOM = 5
const STEP = 1.5

/** Adds zooming by buttons, pinch, double tap, wheel and keys. The content scales by the area's `--zoom` property. */
export function makeZoomable({ area, tools, closed }: Pick<ViewerOverlay, 'area' | 'tools' | 'closed'>): void {
  let zoom = 1

  /** Zooms, keeping the point (x, y) in place. */
  function zoomTo(wanted: number, x = area.clientWidth / 2, y = area.clientHeight / 2): void {
    const next = Math.min(MAX_ZOOM, Math.max(1, wanted))
    // Growth comes from the limited value: from 4, a wish for 6 gives 5 and a growth of 1.25, so
    // the scroll position matches the real size.
    const growth = next / zoom
    // scrollLeft + x is the point's distance from the content's left edge. From zoom 1 to 2.5 with
    // x = 40 and no scroll, it moves to 100, so scrolling by 60 puts it back under x.
    const left = (area.scrollLeft + x) * growth - x
    const top = (area.scrollTop + y) * growth - y
    zoom = next
    // The content must have its new size before the scroll, because the browser limits scrollTo to
    // the range that exists.
    area.style.setProperty('--zoom', `${zoom}`)
    area.scrollTo({ left, top })
    drawButtons()
  }

  const drawButtons = () =>
    render(
      html`<button class="picture-button" aria-label="Zoom out" ?disabled=${zoom === 1} @click=${() => zoomTo(zoom / STEP)}>${icon('minus')}</button>
        <button class="picture-button" aria-label="Zoom in" ?disabled=${zoom === MAX_ZOOM} @click=${() => zoomTo(zoom * STEP)}>${icon('plus')}</button>`,
      tools,
    )

  const at = ({ clientX, clientY }: { clientX: number; clientY: number }) => {
    const { left, top } = area.getBoundingClientRect()
    return [clientX - left, clientY - top] as const
  }

  let pinch = { zoom, spread: 1 }
  const fingers = ({ touches: [one, other] }: TouchEvent) =>
    one && other && { spread: Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY), middle: middleOf(one, other) }

  // With passive set to false, the touchmove and wheel handlers can use preventDefault to stop the
  // browser's own scroll or zoom.
  const listen = { signal: closed, passive: false }
  // Remembers the zoom and spread at the start. Each move is measured against these, not against
  // the previous move, so rounding doesn't add up.
  area.addEventListener('touchstart', event => (pinch = { zoom, spread: fingers(event)?.spread ?? 1 }), listen)
  area.addEventListener(
    'touchmove',
    event => {
      const now = fingers(event)
      if (!now) return
      event.preventDefault()
      zoomTo((pinch.zoom * now.spread) / pinch.spread, ...at(now.middle))
    },
    listen,
  )
  area.addEventListener('dblclick', event => zoomTo(zoom > 1 ? 1 : 2.5, ...at(event)), listen)
  area.addEventListener(
    'wheel',
    event => {
      // Browsers report a touchpad pinch as a wheel event with Ctrl.
      if (!event.ctrlKey) return
      event.preventDefault()
      // The exponential makes opposite movements cancel out: deltaY -100 multiplies by about 2.72,
      // and 100 divides by the same.
      zoomTo(zoom * Math.exp(-event.deltaY / 100), ...at(event))
    },
    listen,
  )
  document.addEventListener(
    'keydown',
    ({ key }) => {
      if (key === '+' || key === '=') zoomTo(zoom * STEP)
      else if (key === '-') zoomTo(zoom / STEP)
      else if (key === '0') zoomTo(1)
    },
    listen,
  )

  // The area needs the focus for the arrow keys to scroll it.
  area.tabIndex = 0
  area.focus()
  drawButtons()
}

const middleOf = (one: Touch, other: Touch) => ({
  clientX: (one.clientX + other.clientX) / 2,
  clientY: (one.clientY + other.clientY) / 2,
})
