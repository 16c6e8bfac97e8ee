/*
 * Serves as the hub of one subject or theme, from which tiles lead to its plans, resources, tests
 * and books. Before a tile opens its page, it clears the stored choices that should not carry
 * over. The hub also records itself as the origin of the next page.
 */
import type { PageName } from '../../../base/pages'
import { store } from '../../../base/store/store'
import { isPrePrimary, subjectOrThemeName } from '../../../flows/chapters/chapterPicker'
import { leaveGoneSubject } from '../../../flows/classes/goneSubject'
import { synchronisation } from '../../../flows/sync/synchronisation'
import { page } from '../../../frame/lifecycle/page'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { subjectHubView } from './LessonandLearning.view'

const sync = synchronisation({
  // The tiles show nothing that a synchronisation changes, as long as there is the subject.
  showPage: async hasNewData => void (hasNewData && (await leaveGoneSubject())),
  beforeSync: () => store.set('previousPageName', 'LessonPlans'),
})

page('LessonandLearning', {
  header: { sync: sync.start },
  on: sync.on,
  view: () =>
    subjectHubView({
      title: subjectOrThemeName(),
      isTheme: isPrePrimary(),
      className: store.get('ClassName'),
      classType: store.get('classType'),
      back: () => returnTo('DashboardNew'),
      openLessonPlans: () => openList('LessonPlans'),
      openResources: () => openList('LearningResourcedata'),
      openTests,
      openBooks,
    }),
  async ready() {
    // Left filled, this marker would make the resources page act as if a book had sent the
    // teacher, and its way back would lead to the books.
    store.set('NavigatedFromMyBook', '')
    store.set('redirectTo', 'LessonandLearning')
  },
})

/**
 * The blank chapter is stored before the redirect, so that the next page does not take up an
 * earlier choice.
 */
function openList(name: PageName): Promise<void> {
  store.set('ChapterDropDown', '')
  return redirect(name)
}

function openTests(): Promise<void> {
  store.set('ConceptDropDown', '')
  return openList('Tests')
}

/**
 * The flag is set for the books alone, and reads back from the store as the text "true".
 */
function openBooks(): Promise<void> {
  store.set('ConceptDropDown', '')
  store.set('isEbooksTypeEnabled', true)
  return openList('MyBooksData')
}
