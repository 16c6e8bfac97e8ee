/*
 * Runs the lesson preview page. It is drawn without content first; then the working tables are
 * cleared, the package is fetched and stored, and the chapters with a known extension are drawn as
 * files. Any failure on the way draws the failed view and is thrown on.
 */
import { store } from '../../../base/store/store'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory } from '../../../frame/navigation/navigation'
import { CustomMessage } from '../../../plugin/toast'
import { type LessonFile, lessonFileOf, OpenLessonDocument } from './lessonFiles'
import { fetchLessonPackage } from './lessonPackageRequest'
import { clearPreview, previewedChapters, storeLessonPackage } from './PreviewLesson.data'
import { NO_RESOURCES, previewLessonView } from './PreviewLesson.view'

page('PreviewLesson', {
  header: {},
  view: () => view('loading'),
  async ready() {
    try {
      await showChapters()
    } catch (error) {
      draw(view('failed'))
      throw error
    }
  },
})

async function showChapters(): Promise<void> {
  // Cleared before the fetch, so a failed fetch leaves no chapters of the previous lesson behind.
  await clearPreview()
  await storeLessonPackage(await fetchLessonPackage())
  const files = (await previewedChapters()).flatMap(chapter => lessonFileOf(chapter) ?? [])
  if (!files.length) CustomMessage(NO_RESOURCES)
  draw(view(files))
}

const view = (files: readonly LessonFile[] | 'loading' | 'failed') =>
  previewLessonView({ lessonName: store.get('AssetName'), files, open: OpenLessonDocument, back: goBackInHistory })
