/*
 * Turns the state of the preview, a word or a list of files, into a sub page with the lesson's
 * name and a way back. Loading shows no content, a failure and an empty list each show a notice,
 * and otherwise a tap on a card hands its file to the open function of the page.
 */
import { nothing } from 'lit-html'
import { subPage } from '../../../ui/layout/subPage'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { cardList } from '../../../ui/resources/resourceCard'
import type { LessonFile } from './lessonFiles'

interface Props {
  lessonName: string
  files: readonly LessonFile[] | 'loading' | 'failed'
  open(file: LessonFile): unknown
  back(): unknown
}

export const NO_RESOURCES = 'No resources available!'

export const previewLessonView = (props: Props) =>
  subPage({
    title: 'Lesson Preview',
    subtitle: `Name : ${props.lessonName}`,
    back: props.back,
    content: content(props),
  })

function content({ files, open }: Props) {
  if (files === 'loading') return nothing
  if (files === 'failed')
    return emptyState({ picture: emptyShelf, title: 'The lesson could not be loaded', text: 'Please go back and open it again.' })
  // Both words are ruled out above, so files is an array from here on.
  if (!files.length) return emptyState({ picture: emptyShelf, title: NO_RESOURCES, text: 'This lesson has nothing to preview.' })
  return cardList(files.map(file => ({ title: file.title, icon: file.icon, open: () => open(file) })))
}
