import { html, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import type { ViewedFile, ViewerOverlay } from './viewer'

/** Plays audio or video. The browser reads the file on demand, so long videos start as fast as short ones. */
export async function playMedia({ area, closed }: ViewerOverlay, { file }: ViewedFile): Promise<void> {
  const isFilm = file.type.startsWith('video/')
  const player = document.createElement(isFilm ? 'video' : 'audio')
  player.controls = true
  player.autoplay = true
  player.setAttribute('playsinline', '')
  player.src = URL.createObjectURL(file)
  closed.addEventListener('abort', () => {
    player.pause()
    URL.revokeObjectURL(player.src)
  })
  const playable = new Promise((resolve, reject) => {
    // Waits only for metadata: some phones load nothing more until the teacher taps the player.
    player.onloadedmetadata = resolve
    player.onerror = () => reject(player.error)
  })
  render(isFilm ? player : html`<div class="sound">${icon('music')}${player}</div>`, area)
  player.focus()
  await playable
}
