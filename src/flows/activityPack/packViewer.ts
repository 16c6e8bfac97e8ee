import { initTimer } from '../../base/time/generalTimer'
import { alertedFailure } from '../../plugin/dialogs'
import type { Pack, PackFiles } from '../../ui/activityPack/pack'
import { FIRST_DISPLAY, type PackMove, positionAfter } from '../../ui/activityPack/packNavigation'
import { readPack } from '../../ui/activityPack/packReader'
import { packView } from '../../ui/activityPack/packView'
import { type PackLocation, packDocument, packFiles } from './packFiles'

export interface LoadedPack {
  pack: Pack
  files: PackFiles
}

/** Reads a stored pack. Rejects after an alert if its document is missing or unreadable. */
export async function loadPack(location: PackLocation): Promise<LoadedPack> {
  try {
    return { pack: readPack(await packDocument(location)), files: packFiles(location) }
  } catch (error) {
    throw await alertedFailure((error as Error).message)
  }
}

/**
 * Returns the view of a page's packs. It keeps the teacher's position until it is given another pack, and counts the time since
 * the first one.
 */
export function packViewer({ isReview }: { isReview: boolean }) {
  let shown: LoadedPack | undefined
  let position = FIRST_DISPLAY
  let timer: HTMLElement | undefined

  return (loaded: LoadedPack, redraw: () => void) => {
    if (loaded !== shown) position = FIRST_DISPLAY
    shown = loaded
    timer ??= startElapsedTime()
    const move = (move: PackMove) => {
      position = positionAfter(loaded.pack, position, move)
      redraw()
    }
    return packView({ ...loaded, position, isReview, timer, move })
  }
}

/** Returns an element that updates itself, so that a tick does not redraw the page. */
function startElapsedTime(): HTMLElement {
  const display = Object.assign(document.createElement('span'), { id: 'div_timer', role: 'timer' })
  initTimer(1, time => {
    // From ten hours on there are no leading zeros.
    display.textContent = time.startsWith('0') ? time : time.split(':').map(Number).join(':')
  })
  return display
}
