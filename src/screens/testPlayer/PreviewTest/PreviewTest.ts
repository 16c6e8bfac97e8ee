import { isZORVThemeRequired } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { isPreviewInClass } from '../../../flows/liveClass/classPreviews'
import { storedMedia } from '../../../flows/tests/storedQuestions'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory, goToDesiredPreviousPage, redirect } from '../../../frame/navigation/navigation'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { listenForSwipes } from '../../../ui/paging/swipes'
import { RefusedReply } from '../../../webservice/zip'
import { loadTest } from './PreviewTest.data'
import { previewTestView } from './PreviewTest.view'
import { deletePreviewRows, downloadPreview, isPackageStored } from './previewPackage'
import { TestPlayer } from './TestPlayer'

let player: TestPlayer | undefined

page('PreviewTest', { header: isPreviewInClass() ? undefined : {}, view, ready: openTest })

async function openTest(): Promise<void> {
  const testId = store.get('AssetId')
  store.set('ansunansSel', 'all')
  try {
    await ensurePackage(testId)
    player = new TestPlayer(await loadTest(testId), () => draw(view()))
  } catch (failure) {
    draw(view({ hasFailed: true }))
    throw failure instanceof RefusedReply ? toastedFailure(SERVER_ERROR) : failure
  }
  draw(view())
  listenForSwipes(document.getElementById('mainpage') ?? document.body, direction => player?.loadQuestion(direction))
}

/** With the client theme, a package is fetched once and kept. Without it, every visit starts afresh. */
async function ensurePackage(testId: string): Promise<void> {
  if (!isZORVThemeRequired) await deletePreviewRows()
  else if (await isPackageStored(testId)) return
  await downloadPreview(testId)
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

const leave = (navigate: () => Promise<void>) =>
  busy(async () => {
    await player?.answersWritten()
    await navigate()
  })

const ExitTest = () => redirect(store.get('typeOfTestPreview') === 'inclass' ? 'TeachingConectResoursceSharing' : 'TopicCurriculumPrompt')
