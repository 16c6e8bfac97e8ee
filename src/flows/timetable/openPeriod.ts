import { ofPeriods } from '../../base/liveClass/downloadedPeriods'
import { isLiveClassOn } from '../../base/settings/configuration'
import { sql } from '../../base/sql/sql'
import { lendChosenCourse } from '../../base/store/chosenCourse'
import { store } from '../../base/store/store'
import { DATE_FRMT_SQLITE } from '../../base/time/dateFormats'
import { customFormatDate } from '../../base/time/dates'
import { delay } from '../../base/time/delay'
import { hasRows } from '../../database/access'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { redirect } from '../../frame/navigation/navigation'
import { networkCheck } from '../../plugin/network'
import { retryConnection } from '../../plugin/socket'
import { CustomMessage, toastedFailure } from '../../plugin/toast'
import { readClassChannel, storeClassChannel } from '../liveClass/classChannel'
import { isRunning, type Period, periodsOfDay, timeSpanOf } from './timetablePeriods'

/** The heading of a period as the dashboard stores it, without a blank after the bar. */
export const dashboardHeadingOf = ({ classSectionName, subjectName }: Period) => `${classSectionName} |${subjectName}`

type Mode = 'Preview' | 'Launch'

const CONNECTION_WAIT_MS = 3000

/** Opens a period of the dashboard. The time of the tap decides between teaching and a preview, whatever the button says. */
export async function openFromDashboard(period: Period): Promise<void> {
  const now = await getCurrentServerTimeInMillis()
  const mode = await possibleMode(period, isRunning(period, now) ? 'Launch' : 'Preview', 'Launch/Preview')
  store.set('dayViewDate', now)
  if (mode === 'Launch') await requireClassroom()
  store.set('ResSharMode', mode)
  store.set('planclasid', period.planId)
  store.set('BackPage', 'Dashboard')
  await redirectToSharedResourcePage(period, dashboardHeadingOf(period))
}

/** Opens a period of the timetable page in the mode of the tapped button. Resolves without opening if it is too late to teach. */
export async function openFromTimetable(period: Period, tapped: Mode): Promise<void> {
  const mode = await possibleMode(period, tapped, tapped)
  store.set('ResSharMode', mode)
  if (mode === 'Launch') {
    if (!isRunning(period, await getCurrentServerTimeInMillis())) return
    await requireClassroom()
  }
  await redirectToSharedResourcePage(period, headingOf(period))
}

/**
 * Opens the period of a lesson plan while it can be taught. Returns false if the plan can only be previewed. The plan names its period
 * as of the last synchronisation, so the timetable is asked first.
 */
export async function launchFromLessonPlans(plan: { id: string; scheduleDetailId: string }): Promise<boolean> {
  const now = await getCurrentServerTimeInMillis()
  const running = (await periodsOfDay(now)).filter(period => isRunning(period, now))
  const isOfShownSection = ({ classSectionId }: Period) => classSectionId === store.get('ClassSectionId')
  const period =
    running.find(period => period.lessonPlanId === plan.id && isOfShownSection(period)) ??
    running.find(({ id }) => id === plan.scheduleDetailId)
  if (!period || !(await isClassroomReady()) || !(await networkCheck())) return false
  store.set('ResSharMode', 'Launch')
  store.set('BackPage', 'LessonPlans')
  await redirectToSharedResourcePage(period, headingOf(period))
  return true
}

/** Without a network, a period can only be previewed, and only if it has been opened on this device before. */
async function possibleMode(period: Period, wanted: Mode, action: string): Promise<Mode> {
  if (await networkCheck()) return wanted
  const isOnDevice = await hasRows(
    sql`LessonResources where ${ofPeriods} and ScheduleDetailId = ${period.id} and LessonPlanAssetId = ${period.lessonPlanId}`,
  )
  if (!isOnDevice) throw toastedFailure(needsNetwork(action))
  if (wanted === 'Launch') CustomMessage(needsNetwork(wanted))
  return 'Preview'
}

const needsNetwork = (action: string) => `Network is not available, please try to ${action} the Class after some time`

const headingOf = ({ classSectionName, subjectName }: Period) => `${classSectionName} | ${subjectName}`

/** Opens a lost connection again and waits for it, as after an outage or in the first second after the phone has slept. */
async function isClassroomReady(): Promise<boolean> {
  if (!isLiveClassOn()) return true
  const state = () => store.get('socketConnectionStatus')
  if (state() === 'Disconnected') await retryConnection()
  const deadline = Date.now() + CONNECTION_WAIT_MS
  while (state() === 'Connecting' && Date.now() < deadline) await delay(50)
  return state() === 'Connected'
}

async function requireClassroom(): Promise<void> {
  if (!(await isClassroomReady())) throw toastedFailure('Not connected to server please to try to Launch the Class after some time')
}

async function redirectToSharedResourcePage(period: Period, heading: string): Promise<void> {
  storePeriodKeys(period, heading)
  await storeClassChannel({
    businessIdentifier: period.classSectionName,
    lessonPlanAssetId: period.lessonPlanId,
    scheduleDetailId: period.id,
  })
  const channel = await readClassChannel()
  // The next page finds its slot by `scheduleDetailId`.
  for (const key of ['businessIdentifier', 'lessonPlanAssetId', 'scheduleDetailId'] as const) store.set(key, channel[key])
  await redirect('TeachingConectResoursceSharing')
}

function storePeriodKeys(period: Period, heading: string): void {
  lendChosenCourse()
  for (const key of ['startDate', 'startTime', 'endDate', 'endTime', 'chapterId', 'chapterName', 'subjectId'] as const)
    store.set(key, period[key])
  store.set('classSubName', heading)
  store.set('startEndTime', timeSpanOf(period))
  store.set('startingDate', customFormatDate(period.startDate, DATE_FRMT_SQLITE, 'd-NNN-yyyy'))
  store.set('LessonPlanAssetName', period.lessonPlanName)
  store.set('SubjectName', period.subjectName)
  store.set('ClassSectionId', period.classSectionId)
}
