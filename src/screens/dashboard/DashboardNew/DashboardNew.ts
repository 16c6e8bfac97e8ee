import { isZORVThemeRequired } from '../../../base/settings/configuration'
import { restoreChosenCourse } from '../../../base/store/chosenCourse'
import { store } from '../../../base/store/store'
import { reportAccountEvent } from '../../../flows/account/accountEvents'
import { storeServiceAndUserDetails } from '../../../flows/account/session'
import { type ClassSection, hasAnySubject } from '../../../flows/classes/classes'
import { fetchNewSubjects, subjectsChanged } from '../../../flows/classes/newSubjects'
import { callSubjectAPI } from '../../../flows/classes/subjects'
import { watchWaitingMarks } from '../../../flows/marks/waitingMarks'
import { checkQRCodeScannedBeforeLogin } from '../../../flows/scannedLaunch/scanEntries'
import { synchronisation } from '../../../flows/sync/synchronisation'
import { takeSyncMarker } from '../../../flows/sync/syncMarker'
import { hasDownloadedAnswers } from '../../../flows/testReview/reviewRows'
import { downloadMissingMonth } from '../../../flows/timetable/monthDownload'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { fetchClassCode } from '../../../frame/navigation/handOff'
import { redirect, redirectOnline } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { arrive } from './arrival'
import { type Classes, readClasses, type SubjectOnDevice, type Theme } from './DashboardNew.data'
import { type Actions, type Dashboard, dashboardView } from './DashboardNew.view'
import { isSurveyOpen, offerSurveyOnce, survey } from './survey'

const {
  start: synchronise,
  demandIfOverdue,
  on,
} = synchronisation({
  beforeSync: () => store.set('previousPageName', 'DashboardNew'),
  async showPage(hasNewData) {
    if (!hasNewData) return
    await displayDashboard()
    await continueAfterTiles()
  },
})

const waiting = watchWaitingMarks(() => show({}))

page('DashboardNew', {
  header: { sync: synchronise },
  ready: openDashboard,
  on: { ...on, ...waiting.on, subjectsChanged: showChangedSubjects },
})

async function openDashboard(): Promise<void> {
  store.set('redirectTo', 'DashboardNew')
  restoreChosenCourse()
  if (await reportAccountEvent()) return
  // No synchronisation can run before the device knows the teacher.
  if (store.get('storedValues') !== '1') await storeServiceAndUserDetails()
  const hasJustSynced = takeSyncMarker()
  // Read in parallel: each round trip to the database delays the tiles.
  const [isSyncOverdue, content] = await Promise.all([
    hasAnySubject().then(hasAny => hasAny && !hasJustSynced && demandIfOverdue()),
    readClasses(),
    waiting.refresh(),
  ])
  if (isSyncOverdue) show({ isSyncOverdue })
  else {
    showClasses(content)
    // Before the arrival, whose survey would otherwise ask while the resource opens.
    await continueAfterTiles()
  }
  void arrive({ askForSubjects })
}

/** Opens a scanned resource that waits. With the classic theme, it makes sure of this month's timetable instead, in the background. */
async function continueAfterTiles(): Promise<void> {
  if (isZORVThemeRequired) await checkQRCodeScannedBeforeLogin()
  else void getCurrentServerTimeInMillis().then(downloadMissingMonth)
}

let dashboard: Dashboard = {
  classes: [],
  selected: undefined,
  isSetUpPending: false,
  subjects: [],
  themes: [],
  hasSurvey: false,
  isSyncOverdue: false,
}

/** Reads and draws the selected class. */
async function displayDashboard(): Promise<void> {
  showClasses(await readClasses())
}

/** Blocks input meanwhile: the drawing stores the class's last subject, and must not replace one that is tapped. */
async function showChangedSubjects(added: readonly string[]): Promise<void> {
  await Promise.all([subjectsChanged(added), dashboard.isSyncOverdue || busy(displayDashboard)])
}

function showClasses({ classType, ...content }: Classes): void {
  // The password page tells a first sign-in by this key.
  if (store.get('BackPage') !== 'Login') store.set('BackPage', 'Dashboard')
  if (content.selected) select(content.selected, classType, content.subjects)
  show({ ...content, isSyncOverdue: false })
}

function show(changed: Partial<Dashboard>): void {
  dashboard = { ...dashboard, ...changed }
  draw(dashboardView(dashboard, waiting.current(), actions))
}

/** Stores the class section for the following pages. */
function select(section: ClassSection, classType: string, subjects: readonly SubjectOnDevice[]): void {
  store.set('ClassSectionId', section.id)
  store.set('ClassSectionIdDropDown', section.id)
  store.set('ClassId', section.classId)
  store.set('ClassName', section.className)
  store.set('isClassLevelBooksEnabled', Number(section.hasClassLevelBooks))
  if (classType) store.set('classType', classType)
  // Work can be assigned without opening a subject first, and then needs one of this class.
  const [subject] = subjects.slice(-1)
  if (subject) store.set('planClassId', subject.planId)
}

/** Asks the school for the teacher's subjects, whose list tells of new ones and of an open survey. */
async function askForSubjects(): Promise<void> {
  const reply = await callSubjectAPI()
  if (!reply) return
  await fetchNewSubjects(reply)
  show({ hasSurvey: isSurveyOpen(reply) })
  if (dashboard.hasSurvey) await offerSurveyOnce()
}

const actions: Actions = {
  // Blocks input meanwhile: a tile of the previous class would open with the new class's keys.
  chooseClass: section =>
    busy(async () => {
      store.set('ClassSectionId', section.id)
      await displayDashboard()
    }),
  openSubject: subject => busy(() => sendToLessonPlanPage(subject)),
  openTheme: theme => busy(() => sendToLessonPlanPageFromThemes(theme)),
  manageAssignments: () => busy(openAllAssignments),
  switchClass: () => busy(() => redirectOnline('DownloadSubjectData')),
  openTeacherWebApp: () => busy(fetchClassCode),
  survey,
  synchronise,
}

/** Needs a network, unless a test was downloaded for marking without one. */
async function openAllAssignments(): Promise<void> {
  if (!(await hasDownloadedAnswers())) await requireNetwork()
  store.set('previousPageName', 'DashboardNew')
  store.set('subjectIdDropDown', '')
  store.set('ActivityClicked', 'AllActivities')
  await redirect('AssignedDataDetails')
}

async function sendToLessonPlanPage({ id, name, planId }: SubjectOnDevice): Promise<void> {
  store.set('subjectId', planId)
  store.set('planClassId', planId)
  store.set('classSubjectId', id)
  store.set('SubjectName', name)
  await redirect('LessonandLearning')
}

/** A theme belongs to several subjects. The lists that follow let the teacher choose among them. */
async function sendToLessonPlanPageFromThemes({ name }: Theme): Promise<void> {
  store.set('subjectId', '')
  store.set('planClassId', '')
  store.set('ThemeName', name)
  await redirect('LessonandLearning')
}
