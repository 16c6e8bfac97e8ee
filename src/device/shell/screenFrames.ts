// Every screen gets a frame and a document of its own. Half of a page change would be that document and its shared
// modules starting, so a hidden spare frame does this ahead of time and then waits for the address of its page.
import { readSettings } from '../../base/settings/settings'
import type { OpenedPage } from '../../plugin/bridge'
import { showNotice } from './notice'

/** The spare shares its thread with the page that has just opened, so that page draws first. */
const SPARE_DELAY_MS = 500

interface ScreenFrame {
  element: HTMLIFrameElement
  /** A spare has none yet. */
  page?: OpenedPage
  /** Set while a spare waits for its page. */
  onShown?: (page: OpenedPage) => void
  /** The settings when the frame was created: its modules read them only once. */
  settings: string
  /** The document whose script has run. A reload brings another one. */
  startedDocument?: Document
}

let shown: ScreenFrame | undefined
let spare: ScreenFrame | undefined
let spareTimer: ReturnType<typeof setTimeout> | undefined

/** The frame that shows. There is none once a notice has replaced the app. */
export const visibleFrame = () => document.querySelector<HTMLIFrameElement>('iframe.screen')

/** Replaces the visible frame with one that shows this page. The old page gets `pagehide`, but no `beforeunload`. */
export function showInNewFrame(page: OpenedPage): void {
  const old = visibleFrame()
  if (!old) return
  shown = takeSpare() ?? createFrame()
  old.remove()
  shown.element.className = 'screen'
  shown.page = page
  shown.onShown?.(page)
  focusScreen()
  clearTimeout(spareTimer)
  spareTimer = setTimeout(startSpare, SPARE_DELAY_MS)
}

/** Notes that a screen's script runs, and resolves with the page that it is to show. */
export async function registerScreen(screen: Window): Promise<OpenedPage> {
  const frame = [shown, spare].find(frame => frame?.element === screen.frameElement)
  if (!frame) throw new Error('This page runs only inside the app.')
  frame.startedDocument = screen.document
  return (
    frame.page ??
    new Promise(resolve => {
      frame.onShown = resolve
    })
  )
}

/** Resolves when a page draws into this screen, which is empty until then. */
export const pageDrawn = (screen: Window) =>
  new Promise<void>(resolve => {
    const observer = new MutationObserver(() => {
      observer.disconnect()
      resolve()
    })
    observer.observe(screen.document.body, { childList: true, subtree: true })
  })

/** Moves the keyboard focus into the screen, unless something of the device has it, such as a dialog. */
export function focusScreen(): void {
  if (document.activeElement === document.body) visibleFrame()?.contentWindow?.focus()
}

/** Hands out the spare if it can be used, and discards it otherwise. */
function takeSpare(): ScreenFrame | undefined {
  const frame = spare
  spare = undefined
  if (frame && hasStarted(frame) && frame.settings === currentSettings()) return frame
  frame?.element.remove()
  return undefined
}

/**
 * Starts a spare only when the service worker serves the app. It then loads whole, takes no bandwidth, and is of the
 * running version even if the server has a newer one.
 */
function startSpare(): void {
  if (visibleFrame() && navigator.serviceWorker.controller) spare = createFrame()
}

/** Adds a hidden frame. It never navigates again, so it adds nothing to the browser's history. */
function createFrame(): ScreenFrame {
  const element = Object.assign(document.createElement('iframe'), {
    className: 'spare',
    title: document.title,
    allow: 'fullscreen; autoplay; camera; microphone; unload',
    src: 'page.html',
  })
  const frame = { element, settings: currentSettings() }
  element.addEventListener('load', () => reportFailedLoad(frame))
  document.body.prepend(element)
  return frame
}

/** On a bad network the document or its script may not arrive, which would leave the teacher with an empty page. */
function reportFailedLoad(frame: ScreenFrame): void {
  if (frame === shown && !hasStarted(frame))
    showNotice({ title: 'This page could not be loaded', text: 'Please check your connection.', button: 'Try again' })
}

const hasStarted = ({ element, startedDocument }: ScreenFrame) => startedDocument === element.contentDocument

const currentSettings = () => JSON.stringify(readSettings())
