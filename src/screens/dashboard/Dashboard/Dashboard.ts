import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { DATE_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { reportAccountEvent } from '../../../flows/account/accountEvents'
import { CallingLoginWebService } from '../../../flows/account/reLogin'
import { downloadTestAssignLabReport, rememberCourse } from '../../../flows/assignedWork/pendingSchedules'
import { plotUnderEvaluateSchedule } from '../../../flows/assignedWork/scheduleCards'
import type { ListedSchedule } from '../../../flows/assignedWork/scheduleLists'
import {
  type ClassSection,
  hasAnySubject,
  populateClassSecDrpForAssign,
  populateSubjectDrp,
  type Subject,
} from '../../../flows/classes/classes'
import { callSubjectAPI, readXmlFileDashboradData } from '../../../flows/classes/subjects'
import { populateTeacherDetails } from '../../../flows/classes/teacherDetails'
import { watchWaitingMarks } from '../../../flows/marks/waitingMarks'
import { takeSyncMarker } from '../../../flows/sync/syncMarker'
import { downloadMonth, holdsMonthOf, isMonthMissing } from '../../../flows/timetable/monthDownload'
import { dashboardHeadingOf, openFromDashboard } from '../../../flows/timetable/openPeriod'
import { entryOf } from '../../../flows/timetable/periodEntries'
import { isRunning, type Period, periodsOfDay } from '../../../flows/timetable/timetablePeriods'
import { fetchServerTimeWhenDeviceInBackground, getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { keepChoices } from '../../../frame/navigation/place'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { networkCheck } from '../../../plugin/network'
import { fetchServerTime } from '../../../plugin/time'
import { CustomMessage } from '../../../plugin/toast'
import type { WorkCard } from '../../../ui/assignedWork/workCard'
import type { PeriodEntry } from '../../../ui/timetable/periodEntry'
import { hasSecurityQuestion, isTaught, readWork, type WorkTab } from './Dashboard.data'
import { type ClassicActions, type ClassicDashboard, classicDashboardView } from './Dashboard.view'

/** The list changes to the next day two minutes before midnight. */
const DAY_LEAD_MS = 2 * 60_000

let state: ClassicDashboard = {
  subjectNames: [],
  classes: { items: [], selected: undefined },
  subjects: { items: [], selected: undefined },
}

const last = keepChoices(() => ({ tab: state.work?.tab }))

const waiting = watchWaitingMarks(() => show({}))

/** The day whose periods are listed. Empty until the first drawing. */
let shownDay = ''

page('Dashboard', {
  header: { sync: () => busy(synchronise) },
  ready: functionToLoadDashboard,
  on: {
    ...waiting.on,
    async fetchServerTimeWhenDeviceInBackground() {
      await fetchServerTimeWhenDeviceInBackground()
      await showNewDay()
    },
  },
})

async function functionToLoadDashboard(): Promise<void> {
  store.set('ActivitiesRendered', 'null')
  store.set('isSCORMContentLoad', 0)
  // The device reports its return to the front only once the school has answered or failed to.
  document.addEventListener('visibilitychange', () => document.hidden || void showNewDay())
  if (await reportAccountEvent()) return
  void fetchServerTime()
  const hasJustSynced = takeSyncMarker()
  await waiting.refresh()
  if (!hasJustSynced && !(await hasAnySubject())) await callDashboardWebService()
  selectChosenCourse()
  await displayDashboard()
  await loadPeriods()
  if (store.get('BackPage') !== 'Login' || !(await hasSecurityQuestion())) store.set('BackPage', 'Dashboard')
}

/** Other pages have left their own choice in the keys of the selectors, and "Sync" asks for the selected course. */
function selectChosenCourse(): void {
  if (store.get('isDashboardCourseChosen') !== 'true') return
  const { classSectionId, subjectId } = shownCourse()
  store.set('ClassSectionIdDropDown', classSectionId)
  store.set('subjectIdDropDown', subjectId)
}

/** Signs in again and downloads the classes, the pending work of the chosen subject and the month. */
async function synchronise(): Promise<void> {
  await requireNetwork()
  store.set('ActivitiesRendered', 'null')
  await CallingLoginWebService()
  await callDashboardWebService()
  await displayDashboard()
  const hasFetchedWork = await go()
  await downloadMonth(await listedDay())
  if (!hasFetchedWork) store.set('dashboardSyncClicked', '1')
  await displaytimeTable({ scrolls: false })
}

async function callDashboardWebService(): Promise<void> {
  if (!(await networkCheck())) return CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
  const reply = await callSubjectAPI()
  if (reply) await readXmlFileDashboradData(reply)
}

async function displayDashboard(): Promise<void> {
  const [{ items, selected }, { subjects }] = await Promise.all([populateClassSecDrpForAssign(), populateTeacherDetails()])
  state = { ...state, subjectNames: subjects, classes: { items, selected } }
  if (!(await isTaught(shownCourse()))) rememberCourse({ classSectionId: '', subjectId: '' })
  await selectClass(selected ?? items.find(({ id }) => id === store.get('ClassSectionId')) ?? items[0])
}

async function selectClass(section: ClassSection | undefined): Promise<void> {
  store.set('ClassSectionIdDropDown', section?.id ?? '')
  state = { ...state, classes: { ...state.classes, selected: section }, subjects: await populateSubjectDrp() }
  selectSubject(state.subjects.selected)
}

function selectSubject(subject: Subject | undefined): void {
  store.set('subjectIdDropDown', subject?.id ?? '')
  store.set('planclasid', subject?.planId ?? '')
  store.set('SubjectName', subject?.name ?? 'Subject')
  show({ subjects: { ...state.subjects, selected: subject } })
}

/** Shows the work of the chosen class and subject. Returns false if one of them is not chosen. */
async function go(): Promise<boolean> {
  store.set('ScType', 'Test')
  const [section, subject] = [state.classes.selected, state.subjects.selected]
  if (!section || !subject) {
    CustomMessage(section ? 'Please Select Subject' : 'Please Select Class')
    return false
  }
  const isFetched = await downloadTestAssignLabReport({ classSectionId: section.id, subjectId: subject.id })
  state = { ...state, hasWorkFailed: !isFetched }
  await displayScheduleData()
  return true
}

/** Lists the stored periods. A month that the device lacks follows, since a bad connection can take a minute to bring it. */
async function loadPeriods(): Promise<void> {
  const day = await listedDay()
  const isMonthLoading = await isMonthMissing(day)
  if (isMonthLoading) state = { ...state, isMonthLoading }
  await displaytimeTable({ scrolls: true })
  if (isMonthLoading) void downloadMonth(day).finally(showLoadedMonth)
}

function showLoadedMonth(): Promise<void> {
  state = { ...state, isMonthLoading: false }
  return displaytimeTable({ scrolls: true })
}

/** The page may stay open overnight. */
async function showNewDay(): Promise<void> {
  if (shownDay && shownDay !== dayOf(await listedDay())) await busy(loadPeriods)
}

const dayOf = (instant: number) => formatDate(instant, DATE_FRMT_SQLITE)

const listedDay = async () => (await getCurrentServerTimeInMillis()) + DAY_LEAD_MS

/** Lists today's periods and selects the remembered one, else the first that runs, else the first. */
async function displaytimeTable({ scrolls }: { scrolls: boolean }): Promise<void> {
  const now = await getCurrentServerTimeInMillis()
  const day = now + DAY_LEAD_MS
  const periods = await periodsOfDay(day)
  shownDay = dayOf(day)
  show({ periods: periods.map(period => cardOf(period, now)), isMonthStored: holdsMonthOf(day) })
  const remembered = periods.find(period => `schedule${period.id}` === store.get('activeTimetableScheduleId'))
  const selected = remembered ?? periods.find(period => isRunning(period, now)) ?? periods[0]
  // The periods may arrive while the teacher looks at another type of work.
  const tab = state.work?.tab ?? last.tab
  await (selected ? selectPeriod(selected, tab) : displayScheduleData(tab))
  if (scrolls) scrollToSelectedPeriod()
  store.set('activeTimetableScheduleId', '0')
}

/** Moves the list only: the page itself stays at its top. */
function scrollToSelectedPeriod(): void {
  const card = document.querySelector<HTMLElement>('.period-entry[data-selected]')
  card?.parentElement?.scrollTo(card.offsetLeft - (card.parentElement.clientWidth - card.offsetWidth) / 2, card.offsetTop)
}

const cardOf = (period: Period, now: number): Omit<PeriodEntry, 'isSelected'> => ({
  ...entryOf(period, now),
  details: { Chapter: period.chapterName, Lesson: period.lessonPlanName },
  select: () => busy(() => selectPeriod(period)),
  open: () =>
    busy(async () => {
      await selectPeriod(period)
      await openFromDashboard(period)
    }),
})

/** The period's class and subject are those of the work only until the teacher has chosen others with "GO". */
async function selectPeriod(period: Period, tab?: WorkTab): Promise<void> {
  store.set('activeTimetableScheduleId', `schedule${period.id}`)
  show({ selectedPeriodId: `schedule${period.id}` })
  if (store.get('ActivitiesRendered') === dashboardHeadingOf(period)) return
  store.set('ActivitiesRendered', dashboardHeadingOf(period))
  if (store.get('isDashboardCourseChosen') !== 'true') rememberCourse(period)
  store.set('Dashboardtopicid', period.chapterId)
  await displayScheduleData(tab)
}

const shownCourse = () => ({ classSectionId: store.get('DashboardClassSectionId'), subjectId: store.get('DashboardsubjectId') })

/** Draws counts and cards, both of the same course. */
async function displayScheduleData(tab: WorkTab = 'Test'): Promise<void> {
  const { course, counts, schedules } = await readWork(shownCourse(), tab)
  const workCardOf = (schedule: ListedSchedule): WorkCard => {
    const card = plotUnderEvaluateSchedule(schedule, 'Dashboard')
    const open = () => {
      // The selectors may have moved on to another subject since these cards were drawn.
      store.set('planclasid', course?.planId ?? '')
      store.set('SubjectName', course?.subjectName ?? '')
      return card.open()
    }
    return { ...card, open }
  }
  show({ work: { course, counts, tab, cards: schedules.map(workCardOf) } })
}

function show(changed: Partial<ClassicDashboard>): void {
  state = { ...state, ...changed }
  draw(classicDashboardView(state, waiting.current(), actions))
}

const actions: ClassicActions = {
  chooseClass: section => busy(() => selectClass(section)),
  chooseSubject: selectSubject,
  go: () => busy(go),
  chooseTab: tab => busy(() => displayScheduleData(tab)),
  loadPeriods: () => busy(loadPeriods),
  synchronise: () => busy(synchronise),
}
