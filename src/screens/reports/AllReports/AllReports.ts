/*
 * Lists the schedules of the chosen subject and work type, and opens the report of the one that is
 * tapped. Stored rows are shown at once and then refreshed quietly; with none stored, the user
 * waits for a fetch. Both ways write to the database first and then read the rows back, so the
 * screen shows what is stored. All of it meets in one `state` object, which is replaced on each
 * change and drawn whole.
 */
import { store } from '../../../base/store/store'
import { NETWORK_IS_NOT_AVAILABLE } from '../../../base/text/messages'
import { isWorkType } from '../../../flows/catalogue/catalogueKinds'
import { sendCompleteWSRequest } from '../../../flows/catalogue/fetchCatalogue'
import { catalogueChapters, hasCatalogue } from '../../../flows/catalogue/storedCatalogue'
import { storedSubject, storedSubjectLine } from '../../../flows/catalogue/subjectChoice'
import type { Messages } from '../../../flows/reports/fetchSchedules'
import { openScheduleReport } from '../../../flows/reports/scheduleActions'
import { busy, busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { refreshInBackground } from '../../../frame/lifecycle/refreshInBackground'
import { returnTo } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import { ALL_CHAPTERS, type ChapterEntry } from '../../../ui/lists/chapterColumn'
import { keepPlaces } from '../../../ui/lists/keepPlaces'
import { populateSchedules, type ReportedSchedule } from './AllReports.data'
import { type AllReportsActions, type AllReportsState, allReportsView } from './AllReports.view'

const subject = storedSubject()
const storedType = store.get('ScType')
/**
 * The type names tables and columns further on, so a stored value that is no work type falls back
 * to 'Test'.
 */
const type = isWorkType(storedType) ? storedType : 'Test'

/**
 * The callback reads `state`, which is declared below, so it must not run before that line has
 * been passed.
 */
const last = keepChoices(() => ({ chapter: state.chapter, search: state.search }))

/**
 * `last` is spread at the end, so a kept chapter and search win over the defaults.
 */
let state: AllReportsState = { type, subjectLine: storedSubjectLine(), chapter: ALL_CHAPTERS, search: '', ...last }

const actions: AllReportsActions = {
  chooseChapter: chapter => busy(() => showChapter(chapter)),
  changeSearch: search => update({ search }),
  open: openReport,
  retry: fetchAndDisplay,
  back: () => returnTo('ReportsLandingPage'),
}

page('AllReports', {
  header: { sync: fetchAndDisplay },
  view: () => allReportsView(state, actions),
  async ready() {
    store.set('testAction', 'report')
    store.set('previousPageName', 'AllReports')
    store.set('createdByClassName', 'all')
    // For 'Test' this gives 'TestReportTab'.
    store.set('ReportSelectionVal', `${type}ReportTab`)
    // An earlier fetch may have failed after the chapters had come.
    const isStored = (await hasCatalogue(subject, type)) && (await populateSchedules(subject, type, ALL_CHAPTERS.id)).length > 0
    if (!isStored) return fetchAndDisplay()
    await displayTopicsAndCurriculum()
    // Started after the stored rows were drawn, since the refresh keeps its places by the list on
    // screen.
    refreshInBackground(refresh)
  },
})

/** Shows the reports as the school has them, while the teacher reads the stored ones. */
async function refresh(): Promise<void> {
  await fetchAll({ isInBackground: true })
  await displayTopicsAndCurriculum({ keepsPlaces: true })
}

/** The menu is locked meanwhile, so that "Sync" starts no second fetch. */
function fetchAndDisplay(): Promise<void> {
  return busyWithSyncLocked(async () => {
    await fetchAll({ exceptionMessage: NETWORK_IS_NOT_AVAILABLE })
    await displayTopicsAndCurriculum()
  })
}

/**
 * Records the outcome without drawing it. Callers have to go on to `displayTopicsAndCurriculum`,
 * which also shows what is still stored after a failure.
 */
async function fetchAll(messages: Messages): Promise<void> {
  const hasFailed = !(await sendCompleteWSRequest(subject, type, messages))
  state = { ...state, hasFailed }
}

/** Schedules are listed even without chapters, since other pages store them too. */
async function displayTopicsAndCurriculum({ keepsPlaces = false } = {}): Promise<void> {
  // The chapter is remembered before the reads. If another one is chosen while they run, their
  // rows belong to the old chapter and are dropped.
  const { chapter } = state
  const [chapters, schedules] = await Promise.all([catalogueChapters(subject, type), populateSchedules(subject, type, chapter.id)])
  if (state.chapter === chapter) update({ chapters, schedules: keepsPlaces ? keepPlaces(schedules, state.schedules) : schedules })
}

async function showChapter(chapter: ChapterEntry): Promise<void> {
  // The read is awaited before anything changes, so the chapter and its schedules are swapped in
  // one drawing.
  update({ chapter, schedules: await populateSchedules(subject, type, chapter.id) })
}

/**
 * The keys are set before the report is opened, because that page reads them from the store.
 */
function openReport({ id, assetId, name, topicId }: ReportedSchedule): Promise<void> {
  store.set('AssetId', assetId)
  store.set('AssetName', name)
  store.set('topicid', topicId)
  return openScheduleReport(type, { id }, 'AllReports')
}

/**
 * Changes of the user's choices and of the lists go through here, so that state and screen stay in
 * step.
 */
function update(change: Partial<AllReportsState>): void {
  state = { ...state, ...change }
  draw(allReportsView(state, actions))
}
