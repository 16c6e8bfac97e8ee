/*
 * Runs the page on which a teacher picks an asset to preview, assign or manage. A choice of
 * section, subject or type goes through `showSubject`, which clears the lists, and
 * `displayTopicsAndCurriculum`, which fills them from the tables after a fetch if needed. A choice
 * of chapter only reads that chapter's assets. All of it ends in `update`, which replaces the
 * shared `state` and draws it.
 */
import { restoreChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { isWorkType, type SectionSubject, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { sendCompleteWSRequest } from '../../../flows/catalogue/fetchCatalogue'
import { catalogueChapters, hasCatalogue } from '../../../flows/catalogue/storedCatalogue'
import { chosenSubject, loadSubjectChoice, pickSection, pickSubject } from '../../../flows/catalogue/subjectChoice'
import { busy, busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { refreshInBackground } from '../../../frame/lifecycle/refreshInBackground'
import { returnTo } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import type { SubjectChoice } from '../../../ui/forms/subjectSelectors'
import { ALL_CHAPTERS, type ChapterEntry } from '../../../ui/lists/chapterColumn'
import { keepPlaces } from '../../../ui/lists/keepPlaces'
import { assignAsset, manageAsset, previewAsset } from './assetActions'
import type { AssetFilter } from './assetFilter'
import { populateAsstets } from './TopicCurriculumPrompt.data'
import { type CatalogueActions, type CatalogueState, catalogueView } from './TopicCurriculumPrompt.view'

const storedType = store.get('ScType')

/**
 * The callback reads `state`, which is initialised only below, so it must not be called while this
 * module is still loading.
 */
const last = keepChoices(() => ({ chapter: state.chapter, filter: state.filter }))

let state: CatalogueState = {
  choice: { sections: [], subjects: [] },
  type: isWorkType(storedType) ? storedType : 'Test',
  chapter: ALL_CHAPTERS,
  filter: { assigned: 'all', creator: 'all', search: '' },
}

/**
 * The catalogue's own loading is wrapped in `busyWithSyncLocked`. `busy` is added here only where
 * other work is awaited, such as picking a section.
 */
const actions: CatalogueActions = {
  chooseSection: section => busy(async () => showSubject(await pickSection(state.choice.sections, section))),
  chooseSubject: subject => showSubject(pickSubject(state.choice, subject)),
  chooseType,
  chooseChapter: chapter => busy(() => showChapter(chapter)),
  changeFilter,
  preview: asset => previewAsset(asset, state.type),
  assign: assignAsset,
  manage: manageAsset,
  retry: () => displayTopicsAndCurriculum({ mustFetch: true }),
  back: () => returnTo('Dashboard'),
}

page('TopicCurriculumPrompt', {
  header: { sync: () => displayTopicsAndCurriculum({ mustFetch: true }) },
  view: () => catalogueView(state, actions),
  async ready() {
    restoreChosenCourse()
    // Ends on "All" with both filters reset, so the kept choices can be restored only after it.
    await showSubject(await loadSubjectChoice())
    // Looked up by id, because the chapters have been read anew. If the kept one is gone, the page
    // stays on "All".
    const chapter = state.chapters?.find(({ id }) => id === last.chapter?.id)
    if (!chapter || !last.filter) return
    await showChapter(chapter)
    // Must follow `showChapter`, which puts both filters back on "All".
    changeFilter(last.filter)
  },
})

function chooseType(type: WorkType): Promise<void> {
  store.set('topicid', 0)
  store.set('ReportSelectionVal', `${type}ReportTab`)
  return showSubject(state.choice, type)
}

function showSubject(choice: SubjectChoice, type = state.type): Promise<void> {
  store.set('ScType', type)
  // Undefined lists mean "not read yet", so nothing of the previous catalogue stays on the page
  // during the loading.
  update({ choice, type, chapters: undefined, assets: undefined })
  return displayTopicsAndCurriculum({ mustFetch: false })
}

/**
 * Draws from the tables, after a fetch if they lack the catalogue. The menu is locked, so that "Sync" starts no second one. A
 * stored catalogue is refreshed afterwards.
 */
const displayTopicsAndCurriculum = ({ mustFetch }: { mustFetch: boolean }) =>
  busyWithSyncLocked(async () => {
    const subject = chosenSubject(state.choice)
    // Empty lists, unlike undefined ones, say that there is nothing to show for a section without
    // a subject.
    if (!subject) return update({ chapters: [], assets: [] })
    const isStored = !mustFetch && (await hasCatalogue(subject, state.type))
    // No request is sent for a stored catalogue, which then counts as not failed. After a failed
    // request the tables are still read, so older assets can appear.
    const hasFailed = !isStored && !(await sendCompleteWSRequest(subject, state.type))
    update({ hasFailed, chapters: await catalogueChapters(subject, state.type) })
    await showChapter(ALL_CHAPTERS)
    // Only stored data needs this; a catalogue that was just fetched does not.
    if (isStored) refreshInBackground(() => refresh(subject, state.type))
  })

/** Shows the catalogue as the school has it, unless the teacher has chosen another meanwhile. */
async function refresh(subject: SectionSubject, type: WorkType): Promise<void> {
  // Taken before the request, to notice a section or subject chosen while it runs.
  const { choice } = state
  if (!(await sendCompleteWSRequest(subject, type, { isInBackground: true }))) return
  // Taken after the request, so that a chapter chosen meanwhile is the one read. The check below
  // covers a change during the reading itself.
  const { chapter } = state
  const [chapters, assets] = await Promise.all([catalogueChapters(subject, type), populateAsstets(subject, type, chapter.id)])
  if (state.choice === choice && state.type === type && state.chapter === chapter)
    update({ chapters, assets: keepPlaces(assets, state.assets) })
}

/** A new list starts with both filters on "All", and keeps the search text. */
async function showChapter(chapter: ChapterEntry): Promise<void> {
  const subject = chosenSubject(state.choice)
  if (!subject) return
  const assets = await populateAsstets(subject, state.type, chapter.id)
  // Assigned without drawing, since `changeFilter` draws at once and the new list never shows with
  // the old filters.
  state = { ...state, chapter, assets }
  changeFilter({ assigned: 'all', creator: 'all' })
}

function changeFilter(change: Partial<AssetFilter>): void {
  // The two tab filters are also written to the store; the search text stays in `state`.
  if (change.assigned) store.set('assetAssignedType', change.assigned)
  if (change.creator) store.set('createdByClassName', change.creator)
  update({ filter: { ...state.filter, ...change } })
}

/**
 * Replaces the object instead of changing it, so references taken before an `await` can be
 * compared with the present ones.
 */
function update(change: Partial<CatalogueState>): void {
  state = { ...state, ...change }
  draw(catalogueView(state, actions))
}
