import { isLiveClassOn } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import { DATE_FRMT_SQLITE } from '../../base/time/dateFormats'
import { customFormatDate } from '../../base/time/dates'
import { getCurrentServerTimeInMillis } from '../../frame/clock/serverClock'
import { redirect } from '../../frame/navigation/navigation'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { toastedFailure } from '../../plugin/toast'
import { readClassChannel, storeClassChannel } from '../liveClass/classChannel'
import { isRunning, type Period, timeSpanOf } from './storedPeriods'

/** The heading of a period as the dashboard stores it, without a blank after the bar. */
export const dashboardHeadingOf = ({ classSectionName, subjectName }: Period) => `${classSectionName} |${subjectName}`

/** Opens a period of the dashboard. The time of the tap decides between teaching and a preview, whatever the button says. */
export async function openFromDashboard(period: Period): Promise<void> {
  await requireNetworkTo('Launch/Preview')
  const now = await getCurrentServerTimeInMillis()
  store.set('dayViewDate', now)
  const isTaught = isRunning(period, now)
  if (isTaught) requireClassroom()
  store.set('ResSharMode', isTaught ? 'Launch' : 'Preview')
  store.set('planclasid', period.planId)
  store.set('BackPage', 'Dashboard')
  await redirectToSharedResourcePage(period, dashboardHeadingOf(period))
}

/** Opens a period of the timetable page in the mode of the tapped button. Resolves without opening if it is too late to teach. */
export async function openFromTimetable(period: Period, mode: 'Preview' | 'Launch'): Promise<void> {
  store.set('ResSharMode', mode)
  await requireNetworkTo(mode)
  if (mode === 'Launch') {
    if (!isRunning(period, await getCurrentServerTimeInMillis())) return
    requireClassroom()
  }
  await redirectToSharedResourcePage(period, `${period.classSectionName} | ${period.subjectName}`)
}

const requireNetworkTo = (action: string) => requireNetwork(`Network is not available, please try to ${action} the Class after some time`)

function requireClassroom(): void {
  if (isLiveClassOn() && store.get('socketConnectionStatus') !== 'Connected')
    throw toastedFailure('Not connected to server please to try to Launch the Class after some time')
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
  for (const key of ['startDate', 'startTime', 'endDate', 'endTime', 'chapterId', 'chapterName', 'subjectId'] as const)
    store.set(key, period[key])
  store.set('classSubName', heading)
  store.set('startEndTime', timeSpanOf(period))
  store.set('startingDate', customFormatDate(period.startDate, DATE_FRMT_SQLITE, 'd-NNN-yyyy'))
  store.set('LessonPlanAssetName', period.lessonPlanName)
  store.set('SubjectName', period.subjectName)
  store.set('ClassSectionId', period.classSectionId)
}
