import { servedAddress } from '../../base/files/servedAddress'
import type { Shown, Stage } from './viewer'
import { makeZoomable } from './zoom'

export async function showPicture(stage: Stage, { path, file, fileName }: Shown): Promise<void> {
  const picture = new Image()
  picture.className = 'picture'
  picture.alt = fileName
  // Opened in a new tab, an SVG at a `blob:` address would run its scripts. Below `files/`, the service worker sandboxes it.
  picture.src = file.type === 'image/svg+xml' ? await servedAddress(path) : URL.createObjectURL(file)
  stage.closed.addEventListener('abort', () => URL.revokeObjectURL(picture.src))
  await picture.decode()
  stage.area.replaceChildren(picture)
  makeZoomable(stage)
}
