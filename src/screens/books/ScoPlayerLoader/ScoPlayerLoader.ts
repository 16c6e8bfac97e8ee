/*
 * Plays one book in a frame and saves its progress when it is closed. `play` sets up the tracking
 * and publishes the run times before it loads the content, so that the content finds them when it
 * starts. Closing goes the other way: the content is navigated away first, so that it can still
 * save, then the device stores the session, and then the opener is shown again. The back key, the
 * close control and a failed start all end in `closeScoPlayer`.
 */
import { NotInstalled } from '../../../base/files/servedAddress'
import type { Pages } from '../../../base/pages'
import { store } from '../../../base/store/store'
import { endsWithin } from '../../../base/time/endsWithin'
import { updateEbookEndTime } from '../../../flows/books/readingTime'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { CustomMessage } from '../../../plugin/toast'
import { initResourceParams, trace, traceFailure, tracking } from '../../../plugin/tracking'
import { publishRunTimes } from '../../../scorm/publishRunTimes'
import { readUserTrackData } from '../../../scorm/UserTrackData'
import { announceContent, contentFrame, fitEachNewWidth } from '../../../ui/content/contentFrame'
import { type Player, playerView } from './ScoPlayerLoader.view'

/** How long closing waits for the content, and then for the device. */
const CLOSING_TIMEOUT_MS = 1000

/**
 * The one state of the page. `show` merges changes into it, and closing looks at `content` to see
 * whether there is a frame to unload.
 */
const player: Player = { title: '', content: 'loading', close: closeScoPlayer }
let isClosing = false

document.title = 'QUILN Plenk Player'

page('ScoPlayerLoader', {
  view: () => playerView(player),
  // Not awaited: a busy page would block the close control while the book starts.
  ready: async input => void play(input).catch(closeAfterFailure),
  on: { onBackKey: closeScoPlayer },
})

async function play({ url, userID, scheduleUserID, assetID }: Pages['ScoPlayerLoader']): Promise<void> {
  trace('Starting the player')
  if (!url) return show({ content: 'missing' })
  const title = await initResourceParams(userID, scheduleUserID, assetID)
  publishRunTimes(readUserTrackData((await tracking.loadUserTrackData()) ?? ''))
  const frame = await contentFrame(url, title || document.title)
  // Closing may have begun during the waits above; the book must not appear then.
  if (isClosing) return
  show({ title, content: frame })
  announceContent(frame)
  fitEachNewWidth(frame)
  frame.focus()
}

function show(change: Partial<Player>): void {
  draw(playerView(Object.assign(player, change)))
}

function closeAfterFailure(failure: Error): Promise<void> {
  traceFailure(failure)
  // Only this failure is explained to the user. Any other is just traced, and the player closes
  // all the same.
  if (failure instanceof NotInstalled) CustomMessage(failure.message)
  return closeScoPlayer()
}

async function closeScoPlayer(): Promise<void> {
  if (isClosing) return
  isClosing = true
  await busy(async () => {
    if (player.content instanceof HTMLIFrameElement) await endsWithin(CLOSING_TIMEOUT_MS, unload(player.content))
    // `allSettled` lets one save finish even if the other fails, and a failure does not keep the
    // user on the page.
    await endsWithin(CLOSING_TIMEOUT_MS, Promise.allSettled([tracking.insertSessionData(), updateEbookEndTime()]))
    const opener = store.get('bookOpenedFrom')
    await returnTo(opener === 'splash' ? 'DashboardNew' : opener)
  })
}

/** Navigates the content away, so that it saves in its leaving handlers. Removing the frame would skip `beforeunload`. */
const unload = (frame: HTMLIFrameElement) =>
  new Promise(resolve => {
    // Listens before navigating, so that the load of the blank page cannot be missed.
    frame.addEventListener('load', resolve)
    frame.contentWindow?.location.replace('about:blank')
  })
