/**
 * Opens a page's links in the frames that they name, as the menu of a frameset needs. The page itself may not: its sandbox
 * keeps it from navigating the frames beside it.
 */
export function openLinksInFrames(page: Document): void {
  page.addEventListener('click', event => {
    const link = (event.target as Element).closest<HTMLAnchorElement>('a[href], area[href]')
    const name = link?.target || page.querySelector<HTMLBaseElement>('base[target]')?.target
    if (!link || !name || event.defaultPrevented || link.protocol === 'javascript:') return
    const frame = frameNamed(name.toLowerCase(), page) ?? frameBeside(page, name)
    if (!frame) return
    event.preventDefault()
    frame.contentWindow?.location.assign(link.href)
  })
}

/** Finds the frame that one of HTML's own names stands for. Content ends at its outermost frame, the only one of ours with a sandbox. */
function frameNamed(name: string, page: Document): HTMLIFrameElement | undefined {
  if (name !== '_top' && name !== '_parent') return undefined
  const frames = framesAround(page)
  const outermost = frames.findLastIndex(frame => frame.hasAttribute('sandbox'))
  return frames[name === '_top' ? outermost : Math.min(1, outermost)]
}

function framesAround(page: Document): HTMLIFrameElement[] {
  const frame = page.defaultView?.frameElement as HTMLIFrameElement | null | undefined
  return frame ? [frame, ...framesAround(frame.ownerDocument)] : []
}

/** Finds a frame by its name in the pages around this one, the nearest first. */
function frameBeside(page: Document, name: string): HTMLIFrameElement | undefined {
  const around = page.defaultView?.frameElement?.ownerDocument
  if (!around) return undefined
  const frames = [...around.querySelectorAll<HTMLIFrameElement>('frame, iframe')]
  return frames.find(frame => frame.name === name) ?? frameBeside(around, name)
}
