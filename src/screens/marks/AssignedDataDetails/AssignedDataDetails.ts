/*
 * Shows a teacher the assigned work of one class and subject as cards, read first from the device
 * and then again after a fetch from the school. The page's state lives in the module variables
 * below; the handlers change them and draw the whole view from them again. A new class loads new
 * subjects, a new subject empties the list, and go fills it. The choices are also written to the
 * store, and the type filter is kept there alone.
 */
import { store } from '../../../base/store/store'
import { APP_SYNC_FALIED, ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { callWStoFetchScheduleData } from '../../../flows/assignedWork/pendingSchedules'
import { plotUnderEvaluateSchedule } from '../../../flows/assignedWork/scheduleCards'
import { type ListedSchedule, listSchedules, type OwnCourse } from '../../../flows/assignedWork/scheduleLists'
import { type WorkType, workTypes } from '../../../flows/assignedWork/workTypes'
import { type ClassSection, populateClassSecDrpForAssign, populateSubjectDrp, type Subject } from '../../../flows/classes/classes'
import { watchWaitingMarks } from '../../../flows/marks/waitingMarks'
import { hasDownloadedWork } from '../../../flows/reports/downloadedWork'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnToDashboard } from '../../../frame/navigation/navigation'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { showAlert } from '../../../plugin/dialogs'
import { networkCheck } from '../../../plugin/network'
import { fetchServerTime } from '../../../plugin/time'
import { CustomMessage } from '../../../plugin/toast'
import { ALL_ACTIVITIES, type Hub, type HubActions, hubView } from './AssignedDataDetails.view'

/**
 * The order here is the order of the cards, because storedWork joins the lists in it.
 * OfflineActivity has no tab of its own in the view, so its cards are found under "All".
 */
const LISTED_TYPES: readonly WorkType[] = ['Test', 'PenAndPaper', 'OfflineActivity', 'LearningResource']

let classes: Hub['classes'] = { items: [], selected: undefined }
let subjects: Hub['subjects'] = { items: [], selected: undefined }
/**
 * A string says why there is no list, and view hands it on as it is. An empty array means that go
 * has looked and found nothing.
 */
let schedules: ListedSchedule[] | 'loading' | 'notAsked' | 'offline' = 'loading'
let isOffline = false
/** The last "Go" could not refresh the list, so that no card does not mean that nothing is pending. */
let hasFailed = false

const waiting = watchWaitingMarks(show)

page('AssignedDataDetails', {
  header: {},
  view,
  ready: arrive,
  on: { ...waiting.on, syncCompleted: () => busy(go), syncFailed: () => showAlert(APP_SYNC_FALIED) },
})

async function arrive(): Promise<void> {
  store.set('redirectTo', 'AssignedDataDetails')
  store.set('ActivitiesRendered', 'null')
  store.remove('dashboardSyncClicked')
  void fetchServerTime()
  const [sections] = await Promise.all([populateClassSecDrpForAssign(), waiting.refresh()])
  classes = sections
  void startApplicationUsageTracking('manageSchedules.html')
  await selectClass(classes.selected)
  // Coming from DashboardNew the list stays at 'notAsked', which selectSubject has just set, until
  // the teacher taps "Go".
  if (store.get('previousPageName') !== 'DashboardNew') await go()
}

async function selectClass(section: ClassSection | undefined): Promise<void> {
  classes = { ...classes, selected: section }
  // Written before the next call, since populateSubjectDrp is not told the class through an
  // argument.
  store.set('ClassSectionIdDropDown', section?.id ?? '')
  subjects = await populateSubjectDrp()
  // The preselected subject takes the same path as a tapped one, so the store keys follow it and
  // the old cards go.
  selectSubject(subjects.selected)
}

/** Also removes the cards, which would otherwise stand under another course's name and open with its plan. */
function selectSubject(subject: Subject | undefined): void {
  subjects = { ...subjects, selected: subject }
  store.set('subjectIdDropDown', subject?.id ?? '')
  store.set('planclasid', subject?.planId ?? '')
  store.set('SubjectName', subject?.name ?? 'Subject')
  showSchedules('notAsked')
}

/** Lists the chosen course's work as the device has it, and then as the school has it. */
async function go(): Promise<void> {
  store.set('ScType', 'Test')
  if (!classes.selected) return CustomMessage('Select Class')
  if (!subjects.selected) return CustomMessage('Select Subject')
  const course = { classSectionId: classes.selected.id, subjectId: subjects.selected.id }
  isOffline = !(await networkCheck())
  if (isOffline) {
    const downloaded = await downloadedTests(course)
    // Without downloaded tests the view has to blame the network; an empty array would read as
    // nothing pending.
    showSchedules(downloaded.length ? downloaded : 'offline')
    return CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
  }
  const stored = await storedWork(course)
  // With nothing stored, 'loading' holds the place until the school has answered.
  showSchedules(stored.length ? stored : 'loading')
  hasFailed = !(await callWStoFetchScheduleData(course, { withResources: true }))
  // Read again even after a failed fetch: stored cards then stay, and hasFailed matters only if
  // there are none.
  showSchedules(await storedWork(course))
}

const storedWork = async (course: OwnCourse) => (await Promise.all(LISTED_TYPES.map(type => listSchedules(type, course)))).flat()

/** The only work of the hub that can be marked without a network. */
async function downloadedTests(course: OwnCourse): Promise<ListedSchedule[]> {
  const tests = await listSchedules('Test', course)
  const areDownloaded = await Promise.all(tests.map(({ id }) => hasDownloadedWork('test', id)))
  // Promise.all keeps the order of its input, so the answer at an index belongs to the test at
  // that index.
  return tests.filter((_, index) => areDownloaded[index])
}

function showSchedules(next: typeof schedules): void {
  schedules = next
  show()
}

function show(): void {
  draw(view())
}

function view() {
  const stored = store.get('ActivityClicked')
  // A stored value that is no work type, or none at all, falls back to all activities. Offline the
  // filter is ignored, as its tabs are not drawn then and could not be changed.
  const filter = !isOffline && Object.hasOwn(workTypes, stored) ? stored : ALL_ACTIVITIES
  const cards = Array.isArray(schedules)
    ? schedules
        .filter(({ type }) => filter === ALL_ACTIVITIES || type === filter)
        .map(schedule => plotUnderEvaluateSchedule(schedule, 'AssignedDataDetails'))
    : schedules
  return hubView({ classes, subjects, filter, cards, isOffline, hasFailed, waiting: waiting.current() }, actions)
}

const actions: HubActions = {
  back: () => busy(returnToDashboard),
  chooseClass: section => busy(() => selectClass(section)),
  chooseSubject: selectSubject,
  go: () => busy(go),
  chooseFilter(filter) {
    // No variable holds the filter; show makes view read it back from the store.
    store.set('ActivityClicked', filter)
    show()
  },
}
