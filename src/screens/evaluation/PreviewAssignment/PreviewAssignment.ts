/*
 * Shows a read-only preview of the assignment chosen in the store. The page starts with a titled
 * but blank body, fetches in `ready`, and then draws the task, a notice that there is nothing to
 * preview, or a notice that loading failed.
 */
import { nothing } from 'lit-html'
import { store } from '../../../base/store/store'
import { attachmentsOf, openAttachment } from '../../../flows/evaluation/attachments'
import { previewHeader } from '../../../flows/evaluation/previewHeader'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage } from '../../../frame/navigation/navigation'
import { taskView } from '../../../ui/evaluation/taskView'
import { subPage } from '../../../ui/layout/subPage'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { fetchAssignmentPreview, type PreviewedTask } from './PreviewAssignment.data'

page('PreviewAssignment', {
  header: previewHeader(),
  // The arrow is needed: `view` is a constant declared further down, and reading it while this
  // object is built would throw.
  view: () => view(nothing),
  async ready() {
    // The notice is drawn first and the error thrown on, so the caller of `ready` still learns of
    // the failure and the last draw is skipped.
    const task = await fetchAssignmentPreview().catch(error => {
      draw(view(unavailable))
      throw error
    })
    draw(view(task ? previewOf(task) : emptyState({ picture: emptyShelf, title: 'There is nothing to preview' })))
  },
})

const unavailable = emptyState({
  picture: emptyShelf,
  title: 'The assignment could not be loaded',
  text: 'Please go back and open it again.',
})

const view = (content: unknown) => subPage({ title: store.get('AssetName'), back: goToDesiredPreviousPage, content })

/**
 * Null names and descriptions become empty strings. The answer is blank and uploads are disabled,
 * as a preview belongs to no student.
 */
const previewOf = ({ name, Description, Path, pathName, ExtractedPath }: PreviewedTask) =>
  taskView({
    task: { name: name ?? '', description: Description ?? '' },
    references: attachmentsOf(Path, pathName, ExtractedPath),
    answer: '',
    answerPlaceholder: 'Please answer',
    uploads: 'disabled',
    open: reference => openAttachment(reference, 'linked resource'),
  })
