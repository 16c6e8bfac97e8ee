import { html, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import { OtherAppNeeded, offerOtherApps } from './offerOtherApps'
import type { ViewedFile, ViewerOverlay } from './viewer'

/** Plays audio or video. The browser reads the file on demand, so long videos start as fast as short ones. */
export async function playMedia(overlay: ViewerOverlay, viewed: ViewedFile): Promise<void> {
  const { file } = viewed
  const isFilm = file.type.startsWith('video/')
  const player = document.createElement(isFilm ? 'video' : 'audio')
  const playable = start(player, file, overlay.closed)
  render(isFilm ? player : html`<div class="sound">${icon('music')}${player}</div>`, overlay.area)
  player.focus()
  await playable.catch(error => {
    throw player.canPlayType(file.type) ? error : new OtherAppNeeded('This browser cannot play this kind of file. Another app may.')
  })
  if (player instanceof HTMLVideoElement && !player.videoWidth) {
    player.pause()
    const sound = document.createElement('audio')
    void start(sound, file, overlay.closed)
    offerOtherApps(overlay, viewed, 'Only the sound can be played here. If there is a picture, another app may show it.', sound)
  }
}

function start(player: HTMLMediaElement, file: Blob, closed: AbortSignal): Promise<unknown> {
  player.controls = true
  player.autoplay = true
  player.setAttribute('playsinline', '')
  player.src = URL.createObjectURL(file)
  closed.addEventListener('abort', () => {
    player.pause()
    URL.revokeObjectURL(player.src)
  })
  return new Promise((resolve, reject) => {
    // Waits only for metadata: some phones load nothing more until the teacher taps the player.
    player.onloadedmetadata = resolve
    player.onerror = () => reject(player.error)
  })
}
