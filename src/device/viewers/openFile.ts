import { render } from 'lit-html'
import { pathSegments } from '../../base/files/devicePath'
import { NotInstalled } from '../../base/files/servedAddress'
import { ENCRYPTED_CONTENT_PLAY_FAILED } from '../../base/text/messages'
import { emptyState } from '../../ui/notices/notice'
import { icon } from '../../ui/pictures/icons'
import { contentTypeOf } from '../files/contentTypes'
import { findStoredFile } from '../files/findStoredFile'
import { isMissing } from '../files/storedFiles'
import { OtherAppNeeded, offerOtherApps } from './offerOtherApps'
import { openViewer, type ViewedFile, type ViewerOverlay } from './viewer'

type Viewer = (overlay: ViewerOverlay, viewed: ViewedFile) => Promise<void>

// Each is loaded when the first file of its kind opens.
const viewers: readonly [types: RegExp, load: () => Promise<Viewer>][] = [
  [/^image\//, async () => (await import('./picture')).showPicture],
  [/^(audio|video)\//, async () => (await import('./media')).playMedia],
  [/^application\/pdf/, async () => (await import('./pdf')).showPdf],
  [/^(text\/(html|plain|xml)|application\/xhtml)/, async () => (await import('./webContent')).showWebContent],
]

/** Shows a device file and resolves when the teacher closes it. Types without a viewer are offered to other apps. */
export async function openFile(requested: string, title: string): Promise<void> {
  const { path, file } = await stored(requested)
  const type = contentTypeOf(path)
  const fileName = pathSegments(path).at(-1) ?? ''
  await showFile({ path, fileName, file: file.slice(0, file.size, type) }, title)
}

/** Like `openFile`, for content that need not lie on the device. Its type decides on the viewer. */
export async function showFile(viewed: ViewedFile, title: string): Promise<void> {
  const { fileName, file } = viewed
  const load = viewers.find(([types]) => types.test(file.type))?.[1]
  await openViewer(title || fileName, async overlay => {
    try {
      const show = await load?.().catch(notInstalled)
      // The viewer may have been closed while its code loaded; audio started now could not be stopped.
      if (overlay.closed.aborted) return
      if (show) await show(overlay, viewed)
      else offerOtherApps(overlay, viewed, 'This file opens in another app.')
    } catch (error) {
      console.warn(`${fileName} cannot be shown.`, error)
      if (error instanceof NotInstalled)
        render(emptyState({ picture: icon('offline'), title: 'Not ready yet', text: error.message }), overlay.area)
      else if (error instanceof OtherAppNeeded) offerOtherApps(overlay, viewed, error.message)
      else offerOtherApps(overlay, viewed, 'This file cannot be shown here. It may be damaged.')
    }
  })
}

/** Until the app is installed, a viewer's code comes over the network. */
function notInstalled(error: unknown): never {
  console.warn('The viewer could not be loaded:', error)
  throw new NotInstalled()
}

const stored = (path: string) =>
  findStoredFile(path).catch(error => {
    throw isMissing(error) ? new Error(ENCRYPTED_CONTENT_PLAY_FAILED) : error
  })
