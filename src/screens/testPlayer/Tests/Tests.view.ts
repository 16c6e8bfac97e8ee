/*
 * Renders the test list page from its props alone: two pickers, the list or a notice in its place,
 * and the buttons beside it. The selected filter decides the subtitle, the text for an empty list
 * and whether a card tells who shared the test. What the user does goes back through the callbacks
 * in the props, so nothing is kept here between two draws.
 */
import { html, nothing } from 'lit-html'
import type { ChapterPicker } from '../../../flows/chapters/chapterPicker'
import { type CreatorChoice, OWN, RECOMMENDED, SHARED } from '../../../flows/contentLists/creatorFilter'
import { type PickerEntry, type TopicPicker, topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { type FilterMenu, filterButton } from '../../../ui/lists/filterButton'
import { refreshable } from '../../../ui/lists/pullToRefresh'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { webAppButton } from '../../../ui/lists/webAppButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { cardList, type ResourceCard } from '../../../ui/resources/resourceCard'
import { sharedByAction } from '../../../ui/resources/sharedBy'
import type { SubjectTest } from './Tests.data'

interface Props {
  title: string
  chapters: ChapterPicker
  concepts: TopicPicker
  filter: FilterMenu<CreatorChoice>
  /** Undefined until the first listing. */
  tests: readonly SubjectTest[] | undefined
  chooseChapter(entry: PickerEntry): unknown
  chooseConcept(entry: PickerEntry): unknown
  preview(test: SubjectTest): unknown
  assign(test: SubjectTest): unknown
  back(): unknown
  refresh(): Promise<unknown>
  /**
   * Optional: without it the page has no web app button.
   */
  openWebApp?(): unknown
}

/**
 * Looked up by the selected filter without a fallback, so a further choice needs an entry here
 * before it can be drawn.
 */
const textsByFilter = {
  [RECOMMENDED]: { subtitle: 'Recommended tests', whenEmpty: 'There are no recommended tests for this choice.' },
  [OWN]: { subtitle: 'My Tests', whenEmpty: 'Tests that you create for this subject will appear here.' },
  [SHARED]: { subtitle: 'Shared tests', whenEmpty: 'Tests that colleagues share with you will appear here.' },
}

export function testsView(props: Props) {
  const { title, chapters, concepts, filter, back, refresh, openWebApp } = props
  const content = subPage({
    title,
    subtitle: textsByFilter[filter.selected].subtitle,
    back,
    controls: [
      topicPicker({ ...chapters, id: 'TestsChapter' }, props.chooseChapter),
      topicPicker({ ...concepts, id: 'TestsConcept' }, props.chooseConcept),
    ],
    content: testList(props),
  })
  // The buttons stand next to the refreshable content, not in it. The filter button waits for a
  // chapter, since there is nothing to filter without one.
  return html`
    ${refreshable({ content, refresh })}
    ${chapters.topicId === undefined ? nothing : filterButton(filter)}
    ${openWebApp ? webAppButton(openWebApp) : nothing}`
}

/**
 * The order of the checks matters. Undefined leaves the area blank, while an empty array is truthy
 * and goes on to the length check. Tests that were found are shown even if the filter offers a
 * retry. An empty list offers that retry first, and is called empty only when there is none.
 */
function testList(props: Props) {
  const { tests, filter } = props
  if (!tests) return nothing
  if (tests.length) return html`<div id="testsUI">${cardList(tests.map(test => testCard(test, props)))}</div>`
  if (filter.retry) return unavailableList(filter.retry)
  return emptyState({ picture: emptyShelf, title: 'No tests here', text: textsByFilter[filter.selected].whenEmpty })
}

const testCard = (test: SubjectTest, { filter, preview, assign }: Props): ResourceCard => ({
  title: test.name,
  icon: 'images/Tests.png',
  actions: filter.selected === SHARED ? [sharedByAction(test.sharer)] : [],
  buttons: [
    { label: 'Preview', icon: 'eye', run: () => preview(test) },
    { label: 'Assign', icon: 'send', run: () => assign(test) },
  ],
})
