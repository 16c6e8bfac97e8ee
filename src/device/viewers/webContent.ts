import { announceContent, contentFrame, fitWidth, onNewWidth } from '../../ui/content/contentFrame'
import type { ViewedFile, ViewerOverlay } from './viewer'

export async function showWebContent({ area, close, closed }: ViewerOverlay, { path, fileName }: ViewedFile): Promise<void> {
  const frame = await contentFrame(path, fileName)
  const loaded = new Promise<void>(resolve => {
    frame.onload = () => {
      // Keys that are pressed in a frame do not reach the page around it.
      frame.contentDocument?.addEventListener('keydown', ({ key }) => key === 'Escape' && close())
      resolve()
    }
  })
  onNewWidth(() => applyViewport(frame), closed)
  area.replaceChildren(frame)
  announceContent(frame)
  frame.focus()
  await loaded
}

const MOBILE_BROWSER = /Android|webOS|iPhone|iPad|iPod|BlackBerry/i
/** Below this screen width, content is laid out `LAYOUT_WIDTH` wide and shrunk. */
const NARROW_SCREEN = 550
const LAYOUT_WIDTH = 800

/** Lays the frame out for the window's new width: on a narrow phone as a viewport element does for a whole page. */
function applyViewport(frame: HTMLIFrameElement): void {
  if (MOBILE_BROWSER.test(navigator.userAgent) && screen.width < NARROW_SCREEN)
    frame.style.setProperty('--fit', `${screen.width / LAYOUT_WIDTH}`)
  else fitWidth(frame)
}
