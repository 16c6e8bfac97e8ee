import { fileAddress } from '../../base/files/devicePath'
import type { Shown, Stage } from './viewer'

/** All that lessons need. What they must not do is put themselves in the place of the app, as old ones try to. */
const ALLOWED =
  'allow-scripts allow-same-origin allow-forms allow-modals allow-popups allow-popups-to-escape-sandbox allow-downloads allow-pointer-lock'

export async function showWebContent({ area, close }: Stage, { path, fileName }: Shown): Promise<void> {
  const frame = document.createElement('iframe')
  frame.title = fileName
  frame.allow = 'fullscreen; autoplay'
  frame.setAttribute('sandbox', ALLOWED)
  // By its address, so that its pictures and links are found beside it.
  frame.src = fileAddress(path)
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

/** Many lessons were drawn for one fixed width. Where the screen is narrower, they shrink until all of it is seen. */
function fitWidth(frame: HTMLIFrameElement): void {
  frame.style.setProperty('--fit', '1')
  const page = frame.contentDocument?.documentElement
  if (page && page.scrollWidth > page.clientWidth) frame.style.setProperty('--fit', `${page.clientWidth / page.scrollWidth}`)
}
