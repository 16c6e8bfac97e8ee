// The entries of a row's menu.
import { CANNOT_ADD_NOR_REMOVE } from '../../../base/codes/scheduleRules'
import { TARGET_MOBILE_PLATFORM } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { NETWORK_IS_NOT_AVAILABLE } from '../../../base/text/messages'
import type { WorkType } from '../../../flows/catalogue/catalogueKinds'
import { storeSubject } from '../../../flows/catalogue/subjectChoice'
import { assignmentDownloadClick, labActivityDownloadClick } from '../../../flows/evaluation/workDownload'
import { openScheduleEvaluation, openScheduleReport, schedulePages } from '../../../flows/reports/scheduleActions'
import { TestDownloadClicked } from '../../../flows/testReview/reviewDownload'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import type { MenuEntry } from '../../../ui/lists/rowMenu'
import type { ManagedSchedule, TestDetails } from './ManageTest.data'

/**
 * Given to the evaluation and report openers and stored as previousPageName before "Reassign"
 * leaves, so all three name the same origin.
 */
const THIS_PAGE = 'ManageTest'

/**
 * Keyed by work type. A type without a key, such as Lesson, looks up undefined, and its menu then
 * has no "Download" entry.
 */
const downloads: Partial<Record<WorkType, (scheduleId: string) => Promise<unknown>>> = {
  Test: TestDownloadClicked,
  Assignment: assignmentDownloadClick,
  LabActivity: labActivityDownloadClick,
}

/** What the entries that change the list need from the page. */
interface ListActions {
  /**
   * Called straight from the menu entry, without busy, so a question to the user or a busy state
   * is up to the page that supplies it.
   */
  unassign(schedule: ManagedSchedule): unknown
  redraw(): Promise<void>
}

/**
 * Builds the entries in the order in which they are listed. An entry that does not apply evaluates
 * to undefined and is filtered out at the end, so a schedule without test details gets no "Add
 * Students".
 */
export function scheduleMenu(schedule: ManagedSchedule, { unassign, redraw }: ListActions): MenuEntry[] {
  const { type, id, test } = schedule
  const download = TARGET_MOBILE_PLATFORM === 'ios' ? undefined : downloads[type]
  const entries: (MenuEntry | undefined)[] = [
    schedulePages[type].evaluation && { label: 'Evaluate', icon: 'pencil', run: () => busy(() => evaluate(schedule)) },
    test && {
      label: 'Add Students',
      icon: 'group',
      disabled: test.addUserCondition === CANNOT_ADD_NOR_REMOVE,
      // Passes test separately because its presence has been checked here, which spares the
      // function a check of its own.
      run: () => busy(() => addUserRecClicked(schedule, test)),
    },
    { label: 'Reassign', icon: 'send', run: () => busy(sendToreAssign) },
    { label: 'Unassign', icon: 'bin', run: () => unassign(schedule) },
    download && { label: 'Download', icon: 'download', run: () => busyWithHeaderLocked(() => download(id).then(redraw)) },
    { label: 'Report', icon: 'chart', run: () => openScheduleReport(type, { id, isEssayType: test?.isEssayType }, THIS_PAGE) },
  ]
  return entries.filter(entry => entry !== undefined)
}

/** The marking pages send their requests under the stored class section and subject. */
async function evaluate({ type, id, subject, start, end, test }: ManagedSchedule): Promise<void> {
  await storeSubject(subject)
  await openScheduleEvaluation(type, { id, start, end, isEssayType: test?.isEssayType }, THIS_PAGE)
}

/**
 * Hands the schedule over to ManageAddUser through store keys. A rejection of the network check
 * leaves those keys written, but the stored subject and the page stay as they were.
 */
async function addUserRecClicked({ id, subject, assignedOn, start, end }: ManagedSchedule, test: TestDetails): Promise<void> {
  store.set('manageType', 'Test')
  store.set('scheduleId', id)
  store.set('addUserHeadingName', test.name)
  store.set('conditionToAddUsers', test.addUserCondition)
  store.set('TestStartDate', start)
  store.set('TestEndDate', end)
  store.set('AssignedOn', assignedOn)
  store.set('AddUserExpiryTime', test.addUserExpiry)
  await requireNetwork()
  // Not earlier: while this page stays, "Sync" and "Reassign" must keep their class section.
  await storeSubject(subject)
  await redirect('ManageAddUser')
}

/**
 * Takes no schedule. It runs under the class section and subject that are already in the store,
 * and adds just the page to come back to.
 */
async function sendToreAssign(): Promise<void> {
  await requireNetwork(NETWORK_IS_NOT_AVAILABLE)
  store.set('previousPageName', THIS_PAGE)
  await redirect('Adduser')
}
