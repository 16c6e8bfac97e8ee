/*
 * Shows the instructions of the chosen test before it starts, and stores them on the device. The
 * load runs beside the page: it draws the loading state, requires the network, fetches, draws the
 * outcome and then stores it. "Try again" runs the same load from its beginning.
 */
import { store } from '../../../base/store/store'
import { isPreviewInClass, LIVE_CLASS } from '../../../flows/liveClass/classPreviews'
import { storedMedia } from '../../../flows/tests/storedQuestions'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory, redirectOnline, returnTo } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { callGetAssessmentInstructionsAPI, storeInstructions } from './instruction.data'
import { type Instructions, instructionView } from './instruction.view'

page('instruction', {
  // Outside a class, both controls need the network; the header is the way out without one.
  header: isPreviewInClass() ? undefined : {},
  view: () => view('loading'),
  // Not awaited, so that "Start" and the close control work while the instructions load.
  ready: async () => void showInstructions(),
})

async function showInstructions(): Promise<void> {
  // Read once, so that the markup is stored for the test it was fetched for.
  const assetId = store.get('AssetId')
  draw(view('loading'))
  const markup = await requireNetwork()
    .then(() => callGetAssessmentInstructionsAPI(assetId))
    .catch(failure => {
      // The failure is thrown again after the draw, so it still reaches the caller and nothing
      // below runs.
      draw(view('failed'))
      throw failure
    })
  draw(view({ markup }))
  // Stored after the draw, so a slow write does not hold up the text. Empty markup is not written.
  if (markup) await storeInstructions(assetId, markup)
}

const redirectToTestPage = () => redirectOnline('PreviewTest')

async function redirectToPreviousPage(): Promise<void> {
  if (isPreviewInClass()) return returnTo(LIVE_CLASS)
  await requireNetwork()
  await goBackInHistory()
}

const view = (instructions: Instructions) =>
  instructionView({
    testName: store.get('AssetName'),
    instructions,
    media: storedMedia,
    retry: showInstructions,
    start: redirectToTestPage,
    close: redirectToPreviousPage,
  })
