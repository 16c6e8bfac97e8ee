/*
 * Lists the tests for a chosen chapter and concept, and hands a chosen test on to its preview or
 * assignment. A load runs down a chain: chapter picker, concept picker, creator filter, then the
 * tests. Choosing a chapter or a concept enters that chain again at its own step, so what comes
 * after it is loaded anew. The module variables keep the latest result of the steps, and the view
 * is drawn from them.
 */
import { store } from '../../../base/store/store'
import {
  type ChapterPicker,
  emptyChapterPicker,
  emptyConceptPicker,
  isPrePrimary,
  loadChapterPicker,
  loadConceptPicker,
  pickChapter,
  pickConcept,
  subjectOrThemeName,
} from '../../../flows/chapters/chapterPicker'
import { creatorFilter } from '../../../flows/contentLists/creatorFilter'
import { listArrival } from '../../../flows/contentLists/listArrival'
import { redirectToTestAssign, redirectToTestPreview } from '../../../flows/tests/chosenTest'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { openWebAppFromList } from '../../../frame/navigation/handOff'
import { returnTo } from '../../../frame/navigation/navigation'
import type { TopicPicker } from '../../../ui/forms/topicPicker'
import { type SubjectTest, selectTests } from './Tests.data'
import { testsView } from './Tests.view'

const filter = creatorFilter('tests')
const arrival = listArrival({
  page: 'Tests',
  filter,
  load: functionToLoadChapters,
  usage: 'testpage.html',
  demandsOverdueSync: false,
  beforeSync: () => store.set('isSyncClicked', '1'),
})

let chapters = emptyChapterPicker('tests')
let concepts = emptyConceptPicker
let tests: readonly SubjectTest[] | undefined

page('Tests', {
  header: { sync: arrival.sync },
  view,
  on: arrival.on,
  async ready() {
    store.set('previousPageName', 'Tests')
    await arrival.arrive()
  },
})

async function functionToLoadChapters(): Promise<void> {
  await showChapter(await loadChapterPicker('tests'))
}

async function showChapter(picked: ChapterPicker): Promise<void> {
  chapters = picked
  await showConcept(await loadConceptPicker(chapters))
}

async function showConcept(picked: TopicPicker): Promise<void> {
  concepts = picked
  // Without a chapter no tests are selected, so the filter is left as it is.
  if (chapters.topicId !== undefined) await filter.refresh()
  await displayTests()
}

async function displayTests(): Promise<void> {
  const { planId, topicId } = chapters
  // Set before the tests are selected, so that the stored subject follows the plan on each
  // listing.
  if (isPrePrimary()) store.set('subjectId', planId)
  const narrowing = { conceptId: concepts.selected?.value ?? '', createdBy: filter.createdBy() }
  // Without a chapter the list becomes empty, not undefined, so that the view shows a notice and
  // not a blank area.
  tests = topicId === undefined ? [] : await selectTests({ planId, chapterId: topicId, ...narrowing })
  draw(view())
}

function view() {
  return testsView({
    title: subjectOrThemeName(),
    chapters,
    concepts,
    filter: filter.menu(displayTests),
    tests,
    // The pick is awaited inside `busy`, which therefore covers both the pick and the reload after
    // it.
    chooseChapter: entry => busy(async () => showChapter(await pickChapter(chapters, entry))),
    chooseConcept: entry => busy(() => showConcept(pickConcept(concepts, entry))),
    preview: test => redirectToTestPreview(test, 'Tests'),
    assign: test => redirectToTestAssign(test, 'Tests'),
    back: () => returnTo('LessonandLearning'),
    refresh: arrival.sync,
    openWebApp: openWebAppFromList(),
  })
}
