/*
 * Opens a test for preview and keeps one player for the visit. Opening resets the question filter,
 * fetches and reads the test, then draws and starts listening for swipes. The player calls back to
 * redraw, and each draw builds the view from the current player and store. The ways out share one
 * path that waits for the last answer to be written.
 */
import { ShownFailure } from '../../../base/failure'
import { isZORVThemeRequired } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { isPreviewInClass } from '../../../flows/liveClass/classPreviews'
import { storedMedia } from '../../../flows/tests/storedQuestions'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory, goToDesiredPreviousPage, returnTo } from '../../../frame/navigation/navigation'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { listenForSwipes } from '../../../ui/paging/swipes'
import { RefusedReply } from '../../../webservice/zip'
import { type LoadedTest, loadTest } from './PreviewTest.data'
import { previewTestView } from './PreviewTest.view'
import { deletePreviewRows, downloadPreview } from './previewPackage'
import { TestPlayer } from './TestPlayer'

let player: TestPlayer | undefined

page('PreviewTest', { header: isPreviewInClass() ? undefined : {}, view, ready: openTest })

async function openTest(): Promise<void> {
  const testId = store.get('AssetId')
  // Must come before the first draw: with a leftover 'answered' filter, a test without answers
  // would have no question to step to.
  store.set('ansunansSel', 'all')
  try {
    player = new TestPlayer(await fetchTest(testId), () => draw(view()))
  } catch (failure) {
    draw(view({ hasFailed: true }))
    throw failure instanceof RefusedReply ? toastedFailure(SERVER_ERROR) : failure
  }
  // Drawn outside the try, so an error while drawing is not shown as a failed load.
  draw(view())
  listenForSwipes(document.getElementById('mainpage') ?? document.body, direction => player?.loadQuestion(direction))
}

/**
 * The package is fetched at every visit, since the test may have been corrected. With the client theme, the stored one is shown if the
 * school cannot be reached. Without it, every visit starts afresh.
 */
async function fetchTest(testId: string): Promise<LoadedTest> {
  // Has to precede the download, whose rows carry the same view type and would be deleted too.
  if (!isZORVThemeRequired) await deletePreviewRows()
  try {
    await downloadPreview(testId)
  } catch (failure) {
    // Other kinds of failure are passed on without a look at the stored test. A stored test
    // without questions counts as none.
    const stored = failure instanceof ShownFailure ? await loadTest(testId) : undefined
    if (!stored?.questions.length) throw failure
    return stored
  }
  return loadTest(testId)
}

function view({ hasFailed = false } = {}) {
  return previewTestView({
    testName: hasFailed ? '' : store.get('AssetName'),
    player,
    hasFailed,
    media: storedMedia,
    refuse: CustomMessage,
    back: () => leave(goBackInHistory),
    exit: () => leave(goToDesiredPreviousPage),
    finish: () => leave(ExitTest),
  })
}

/**
 * Without a player the wait ends at once, so a failed load can still be left.
 */
const leave = (navigate: () => Promise<void>) =>
  busy(async () => {
    await player?.answersWritten()
    await navigate()
  })

const ExitTest = () => returnTo(store.get('typeOfTestPreview') === 'inclass' ? 'TeachingConectResoursceSharing' : 'TopicCurriculumPrompt')
