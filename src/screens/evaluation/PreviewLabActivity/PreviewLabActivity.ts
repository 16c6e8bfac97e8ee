/*
 * Shows a preview of the chosen lab activity with its total marks. `ready` clears the old preview,
 * fetches and stores the new one, loads its pack and redraws. The outcome is held in the module
 * variable `preview`, which `content` turns into a blank body, a notice or the pack.
 */
import { html, nothing } from 'lit-html'
import { store } from '../../../base/store/store'
import { NETWORK_IS_NOT_AVAILABLE } from '../../../base/text/messages'
import { type LoadedPack, loadPack, packViewer } from '../../../flows/activityPack/packViewer'
import { previewHeader } from '../../../flows/evaluation/previewHeader'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage } from '../../../frame/navigation/navigation'
import { subPage } from '../../../ui/layout/subPage'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { clearLabPreview, fetchLabPreview, storedLabPreview } from './PreviewLabActivity.data'

/**
 * Read when the module loads, and blanked later if the network is missing.
 */
let name = store.get('AssetName')
let preview: { pack: LoadedPack; totalMarks: string } | 'loading' | 'empty' = 'loading'

const redraw = (): void => void draw(view())
const viewPack = packViewer({ isReview: false })

page('PreviewLabActivity', {
  header: previewHeader(),
  view,
  async ready() {
    // Assumes failure without drawing it. Only a fully loaded pack replaces this value, so every
    // other way out of `loadPreview` ends in the notice that `finally` draws.
    preview = 'empty'
    try {
      await loadPreview()
    } catch (error) {
      if (error instanceof Error && error.message === NETWORK_IS_NOT_AVAILABLE) name = ''
      throw error
    } finally {
      redraw()
    }
  },
})

/**
 * The steps must keep this order. Clearing first means that a failed or refused fetch cannot bring
 * up the previous activity. A refusal does not throw: it leaves nothing stored, so `preview` stays
 * 'empty'.
 */
async function loadPreview(): Promise<void> {
  await clearLabPreview()
  await fetchLabPreview()
  const stored = await storedLabPreview()
  // The assignment happens after `loadPack` resolves, so a pack that fails to load also leaves
  // 'empty'.
  if (stored) preview = { pack: await loadPack(stored.location), totalMarks: stored.totalMarks }
}

function view() {
  return subPage({
    title: 'Lab Activity Preview',
    subtitle: `Name : ${name}`,
    back: goToDesiredPreviousPage,
    content: content(),
  })
}

function content(): unknown {
  if (preview === 'loading') return nothing
  if (preview === 'empty')
    return emptyState({ picture: emptyShelf, title: 'The lab activity could not be loaded', text: 'Please go back and open it again.' })
  // The viewer is handed `redraw` so that it can have the whole page drawn again.
  return html`<p>Total Marks : <strong id="marksAllocated">${preview.totalMarks}</strong></p>${viewPack(preview.pack, redraw)}`
}
