import { servedAddress } from '../../base/files/servedAddress'
import type { ViewedFile, ViewerOverlay } from './viewer'
import { makeZoomable } from './zoom'

export async function showPicture(overlay: ViewerOverlay, { path, file, fileName }: ViewedFile): Promise<void> {
  const picture = new Image()
  picture.className = 'picture'
  picture.alt = fileName
  // Opened in a new tab, an SVG at a `blob:` address would run its scripts. Below `files/`, the service worker sandboxes it.
  picture.src = file.type === 'image/svg+xml' ? await servedAddress(path) : URL.createObjectURL(file)
  overlay.closed.addEventListener('abort', () => URL.revokeObjectURL(picture.src))
  await picture.decode()
  overlay.area.replaceChildren(picture)
  makeZoomable(overlay)
}
