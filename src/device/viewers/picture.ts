import type { Shown, Stage } from './viewer'
import { makeZoomable } from './zoom'

export async function showPicture(stage: Stage, { file, fileName }: Shown): Promise<void> {
  const picture = new Image()
  picture.className = 'picture'
  picture.alt = fileName
  picture.src = URL.createObjectURL(file)
  stage.closed.addEventListener('abort', () => URL.revokeObjectURL(picture.src))
  await picture.decode()
  stage.area.replaceChildren(picture)
  makeZoomable(stage)
}
