import { announceContent, contentFrame, fitEachNewWidth } from '../../ui/content/contentFrame'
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
  fitEachNewWidth(frame, closed)
  area.replaceChildren(frame)
  announceContent(frame)
  frame.focus()
  await loaded
}
