/*
 * Builds the card that shows a listed schedule and prepares the page that its tap opens. The icon,
 * labels, keys and target page come from `workTypes`, looked up by the schedule's type. The tap
 * hands the schedule over through the store alone, so its keys must be written before the
 * redirect.
 */
import type { PageName } from '../../base/pages'
import { isZORVThemeRequired } from '../../base/settings/configuration'
import { lendChosenCourse } from '../../base/store/chosenCourse'
import { store } from '../../base/store/store'
import { busy } from '../../frame/lifecycle/busy'
import { redirect } from '../../frame/navigation/navigation'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import type { WorkCard } from '../../ui/assignedWork/workCard'
import { hasDownloadedWork } from '../reports/downloadedWork'
import type { ListedSchedule } from './scheduleLists'
import { workTypes } from './workTypes'

/** Returns the card of a schedule, with the fields that the page shows. */
export function plotUnderEvaluateSchedule(schedule: ListedSchedule, on: 'AssignedDataDetails' | 'Dashboard'): WorkCard {
  const { type, name, period, total, done, marked } = schedule
  const { icon, labels } = workTypes[type]
  // A type without this label gets no second figure, even if its students were counted:
  // observations put that count into `done` instead.
  const evaluated = labels.evaluated ? { label: labels.evaluated, count: marked } : undefined
  return {
    icon,
    title: name,
    total,
    done: { label: labels.done, count: done },
    remainingLabel: labels.remaining,
    ...(on === 'Dashboard' ? { caption: `${type} Name`, evaluated, actionLabel: actionLabelOf(schedule) } : { period }),
    open: () => busy(() => evaluteClick(schedule, on)),
  }
}

/**
 * A test whose `isEssayType` is neither "True" nor "False", such as "", falls through to "Evaluate
 * & Review", as assignments and lab activities do.
 */
function actionLabelOf({ type, isEssayType }: ListedSchedule): string {
  if (type === 'OfflineActivity' || (type === 'Test' && isEssayType === 'True')) return 'Evaluate'
  return type === 'Test' && isEssayType === 'False' ? 'Review' : 'Evaluate & Review'
}

async function evaluteClick(schedule: ListedSchedule, from: PageName): Promise<void> {
  storeScheduleKeys(schedule)
  // Names the dashboard while the network may still be required. If `requireNetwork` rejects, the
  // lines below do not run and this value stays; otherwise `from` replaces it.
  store.set('previousPageName', isZORVThemeRequired ? 'DashboardNew' : 'Dashboard')
  if (!(await hasDownloadedWork(workTypes[schedule.type].kind, schedule.id))) await requireNetwork()
  store.set('previousPageName', from)
  await redirect(workTypes[schedule.type].page)
}

function storeScheduleKeys({ type, id, name, period, classSectionId, subjectId, subType, evaluationType }: ListedSchedule): void {
  const { kind, idKey, nameKey } = workTypes[type]
  store.set(idKey, id)
  // Types without a `nameKey` leave the name keys of an earlier tap as they were; `AssetName`
  // below is written for every type.
  if (nameKey) store.set(nameKey, name)
  // Holds for tests on paper too, as they share the kind "test".
  if (kind === 'test') store.set('AssetSubTypeName', subType)
  store.set('testAction', 'evaluate')
  store.set('evaluateStartDate', period.start)
  store.set('evaluateEndDate', period.end)
  store.set('AssetName', name)
  // Must come before the next two lines, while the store still holds the earlier `ClassSectionId`
  // and `subjectId`.
  lendChosenCourse()
  store.set('ClassSectionId', classSectionId)
  store.set('subjectId', subjectId)
  store.set('EvaluationType', evaluationType)
}
