// Which files of a lesson package are listed, and how each opens.
import { fileTypeIcons } from '../../../base/files/fileTypeClasses'
import { isIos } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { LINKED_RESOURCE } from '../../../flows/lessons/packageChapter'
import { toastedFailure } from '../../../plugin/toast'
import { openDoc, openHtmlIFile, playAudio, playVideo } from '../../../plugin/viewers'
import { openWebPage } from '../../../plugin/webPages'
import type { ResourceIconName } from '../../../ui/resources/resourceIcons'
import type { PreviewedChapter } from './PreviewLesson.data'

type Opener = (file: PreviewedChapter) => Promise<unknown>

/**
 * A chapter ready for the list. Its extension is already cleaned, and openOnAndroid is not used on
 * iOS, where files go to inViewer whatever their kind.
 */
export interface LessonFile extends PreviewedChapter {
  icon: ResourceIconName
  openOnAndroid: Opener
}

const asDocument =
  (mimeType: string): Opener =>
  file =>
    openDoc(file.location, mimeType)

/**
 * The cleaned extension has no dot, so it is put back here: html becomes .html. The scheduleUserId
 * of 0 agrees with the ScheduleuserID that previewed chapters are stored with.
 */
const inViewer: Opener = ({ location, extension, title }) =>
  openHtmlIFile({ path: location, extension: `.${extension}`, name: title, userId: store.get('UserID'), scheduleUserId: '0', assetId: '0' })

/**
 * The first row that contains the extension wins, and an extension in no row keeps the chapter off
 * the list on both platforms. A swf file is listed, but on Android a tap only shows the message.
 */
const fileKinds: readonly (readonly [extensions: readonly string[], icon: ResourceIconName, openOnAndroid: Opener])[] = [
  [['doc', 'docx'], fileTypeIcons.word, asDocument('application/msword')],
  [['xls', 'xlsx'], fileTypeIcons.excel, asDocument('application/vnd.ms-excel')],
  [['ppt', 'pptx'], fileTypeIcons.ppt, asDocument('application/vnd.ms-powerpoint')],
  [['pdf'], fileTypeIcons.Pdf, asDocument('application/pdf')],
  [['txt'], 'images/texticon.png', asDocument('text/plain')],
  [['gif'], fileTypeIcons.Image, asDocument('image/gif')],
  [['jpeg', 'jpg'], fileTypeIcons.Image, asDocument('image/jpeg')],
  [['png'], fileTypeIcons.Image, asDocument('image/png')],
  [['bmp'], fileTypeIcons.Image, asDocument('image/bmp')],
  [['mp3', 'wma'], fileTypeIcons.Audio, file => playAudio(file.location)],
  [['mpg', 'mpeg', 'mpe', 'mp4', 'wmv', 'avi'], fileTypeIcons.Videos, file => playVideo(file.location)],
  [['html', 'htm'], fileTypeIcons.html, inViewer],
  [['swf'], fileTypeIcons.flash, () => Promise.reject(toastedFailure('file not supported to Android'))],
]

/** Returns the chapter as the list shows it, or undefined for an unknown extension. */
export function lessonFileOf(chapter: PreviewedChapter): LessonFile | undefined {
  // Removes whitespace inside the text as well as around it, so " PDF" with a line break after it
  // becomes "pdf" and matches the lowercase table.
  const extension = chapter.extension.replace(/\s/g, '').toLowerCase()
  const kind = fileKinds.find(([extensions]) => extensions.includes(extension))
  if (!kind) return undefined
  const [, icon, openOnAndroid] = kind
  // The cleaned extension must follow the spread, or the received one would overwrite it and reach
  // inViewer.
  return { ...chapter, extension, icon, openOnAndroid }
}

/** Opens a link in the browser and a file in a viewer. Rejects after showing why it cannot. */
export async function OpenLessonDocument(file: LessonFile): Promise<void> {
  // The type is checked before the platform and the extension plays no part, so a link with the
  // extension pdf still opens in the browser.
  if (file.type === LINKED_RESOURCE) await openLink(file.location)
  else await (isIos() ? inViewer(file) : file.openOnAndroid(file))
}

async function openLink(address: string): Promise<void> {
  if (!/^https?:\/\//i.test(address)) throw toastedFailure('This link is not a web address and cannot be opened.')
  await openWebPage({ address })
}
