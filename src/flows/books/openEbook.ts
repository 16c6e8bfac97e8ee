import { store } from '../../base/store/store'
import { CONTENT_IS_LOADING } from '../../base/text/messages'
import { endsWithin } from '../../base/time/endsWithin'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { currentAddress } from '../../frame/navigation/currentPage'
import { redirect } from '../../frame/navigation/navigation'
import { askToConfirm } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { decryptFile } from '../resources/decryptFile'
import { offerSupportingFiles } from '../resources/supportingFiles'
import { findBook, hasChapterResources, type StoredBook, selectChapterOf } from './bookChapter'
import { percentageBookProgression } from './readingProgress'
import { startReadingTime } from './readingTime'

interface Ebook {
  /** The full path of its start file. */
  path: string
  assetId: string
  scheduleUserId: string
}

/** On a dead Wi-Fi a request takes a minute to fail. After this time the book opens with the progress on this device. */
const PROGRESS_TIMEOUT_MS = 8000

const DOWNLOAD_QUESTION =
  'Please download all Learning resources in this chapter to play Ebook seamlessly.\n\nClick OK to continue downloading.'
const PLAY_QUESTION =
  'Some of the Learning resources inside Ebook may not play without downloading.\n\nClick OK to play without downloading.'

/** Leaves this page for the book player, or for the resources that the book links to. Returns if the teacher stops the opening. */
export async function openEbook(ebook: Ebook): Promise<void> {
  const book = await findBook(ebook.assetId)
  if (book && !(await hasChapterResources(book)) && (await wantsDownloadFirst())) return openChapterResources(book)
  if (await offerSupportingFiles()) await busy(() => launchEbook(ebook, book))
}

const wantsDownloadFirst = async () => (await askToConfirm(DOWNLOAD_QUESTION)) || !(await askToConfirm(PLAY_QUESTION))

async function openChapterResources(book: StoredBook): Promise<void> {
  await selectChapterOf(book)
  store.set('NavigatedFromMyBook', 'MyBooksData')
  await redirect('LearningResourcedata')
}

async function launchEbook({ path, assetId, scheduleUserId }: Ebook, book: StoredBook | undefined): Promise<void> {
  showBusyMessage(CONTENT_IS_LOADING)
  if (book?.packageAssetId && (await networkCheck()))
    await endsWithin(PROGRESS_TIMEOUT_MS, percentageBookProgression(book.packageAssetId, book.contentStructureAssestId))
  const url = await decryptFile(path, 'Ebook')
  const userID = store.get('UserID')
  await startReadingTime(userID, scheduleUserId, assetId)
  store.set('isSCORMContentLoad', 1)
  store.set('bookOpenedFrom', currentAddress())
  await redirect('ScoPlayerLoader', { url, userID, scheduleUserID: scheduleUserId, assetID: assetId })
}
