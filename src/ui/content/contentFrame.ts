import { servedAddress } from '../../base/files/servedAddress'
import { isTrustedFile } from '../../base/files/trust'
import './contentFrame.css'

/** Without its origin, a frame would bypass the service worker and find none of its files. */
const UNTRUSTED_SANDBOX = 'allow-same-origin'

/** All that lessons need. Top navigation is left out: old lessons try to replace the app. */
const TRUSTED_SANDBOX =
  'allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-downloads allow-pointer-lock'

/**
 * Creates the frame for a stored web page; it starts loading when it is attached, and each page is scaled to fit. The frame
 * of an untrusted file runs no script, also in the pages that it links to.
 */
export async function contentFrame(path: string, title: string): Promise<HTMLIFrameElement> {
  const frame = document.createElement('iframe')
  frame.title = title
  frame.className = 'content-frame'
  frame.allow = 'fullscreen; autoplay; unload'
  frame.setAttribute('sandbox', isTrustedFile(path) ? TRUSTED_SANDBOX : UNTRUSTED_SANDBOX)
  frame.src = await servedAddress(path)
  frame.addEventListener('load', () => fitWidth(frame))
  return frame
}

/** Sent by a frame once it is attached. The device then follows its history from the first script on. */
export const CONTENT_ATTACHED = 'contentattached'

export const announceContent = (frame: HTMLIFrameElement) => frame.dispatchEvent(new Event(CONTENT_ATTACHED))

/** Scales a page that is laid out for a wider screen down to the width of its frame. */
export function fitWidth(frame: HTMLIFrameElement): void {
  const page = frame.contentDocument?.documentElement
  const scaleTo = (fit: number) => frame.style.setProperty('--fit', `${fit}`)
  scaleTo(1)
  if (!page || page.scrollWidth <= page.clientWidth) return
  scaleTo(page.clientWidth / page.scrollWidth)
  // Sheets that lie side by side grow with the frame, so no scale makes them fit.
  if (page.scrollWidth > page.clientWidth + 1) scaleTo(1)
}

/** How long a page gets to lay itself out by script for another width. Many wait until the turn is over. */
const OWN_LAYOUT_MS = 300
/** The same for a page that has fitted so far, which probably will again. */
const OWN_LAYOUT_AGAIN_MS = 1000

/**
 * Fits the page anew whenever the window gets another width, as on a turned phone, on another display or in a split screen. An
 * on-screen keyboard changes only its height.
 */
export function fitEachNewWidth(frame: HTMLIFrameElement, closed?: AbortSignal): void {
  let width = innerWidth
  let hasFitted = true
  let timer: number | undefined
  const fit = () => {
    if (innerWidth === width) return
    width = innerWidth
    // The width may change in steps: until the last one is over, the page has no scale.
    const scale = frame.style.getPropertyValue('--fit')
    if (scale) hasFitted = scale === '1'
    frame.style.removeProperty('--fit')
    clearTimeout(timer)
    timer = window.setTimeout(fitWidth, hasFitted ? OWN_LAYOUT_AGAIN_MS : OWN_LAYOUT_MS, frame)
  }
  addEventListener('resize', fit, { signal: closed })
}

/** Makes a loaded frame as high as its content, so that the page around it scrolls instead. Not used by the app. */
export function resizeIframe(frame: HTMLIFrameElement): void {
  const content = frame.contentDocument?.documentElement
  if (content) frame.style.height = `${content.scrollHeight}px`
}
