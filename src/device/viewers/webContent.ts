import { contentFrame } from '../../ui/content/contentFrame'
import type { Shown, Stage } from './viewer'

export async function showWebContent({ area, close }: Stage, { path, fileName }: Shown): Promise<void> {
  const frame = await contentFrame(path, fileName)
  const loaded = new Promise<void>(resolve => {
    frame.onload = () => {
      fitWidth(frame)
      // Keys that are pressed in a frame do not reach the page around it.
      frame.contentDocument?.addEventListener('keydown', ({ key }) => key === 'Escape' && close())
      resolve()
    }
  })
  area.replaceChildren(frame)
  frame.focus()
  await loaded
}

/** Scales a fixed-width lesson down to fit a narrower screen. */
function fitWidth(frame: HTMLIFrameElement): void {
  frame.style.setProperty('--fit', '1')
  const page = frame.contentDocument?.documentElement
  if (page && page.scrollWidth > page.clientWidth) frame.style.setProperty('--fit', `${page.clientWidth / page.scrollWidth}`)
}
