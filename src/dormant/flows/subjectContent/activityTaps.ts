/*
 * Turns a tap on a listed activity into an alert, a message or a call to one of the host's
 * openers. The handlers choose by the row's download state, its test status or the server's clock,
 * and most paths meet in downloadActivity, which selects the opener by type. Where an upload or a
 * fresh download is wanted, they pass a copy of the activity with another download state, because
 * the opener acts on that value. Practice tests take their own path: the stored attempt and the
 * submission counts decide between a new attempt and the old one.
 */
import { ASSINGMENT_ACTIVITY, LAB_ACTIVITY, TEST_ACTIVITY } from '../../../base/codes/contentKinds'
import {
  META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS,
  META_DATA_PACKAGE_DOWNLOADED,
  META_DATA_PACKAGE_NOT_DOWNLOADED,
  META_DATA_PACKAGE_OFFLINE_SUBMITTED,
} from '../../../base/codes/downloadStates'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { parseStoredDate } from '../../../base/time/dates'
import { selectRecords } from '../../../database/access'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy, showBusyMessage } from '../../../frame/lifecycle/busy'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { showAlert } from '../../../plugin/dialogs'
import { CustomMessage } from '../../../plugin/toast'
import {
  ACTIVITY_COMPLETED,
  ACTIVITY_IN_PROGRESS,
  ACTIVITY_OVERDUE,
  ACTIVITY_YET_TO_START,
  type ActivityHost,
  type ListedActivity,
} from './listedActivity'
import { SUBMISSIONS_OVER, toLoadPracticeTest } from './practiceTest'

/** The tap on a row that is in progress or rejected. */
export const loadInprogressActivity = (activity: ListedActivity, host: ActivityHost) => downloadActivity(activity, host)

/** Before its start an activity can be downloaded, but not opened. */
export async function loadYetToStartActivity(activity: ListedActivity, host: ActivityHost): Promise<void> {
  // A download still in progress counts as missing too. The clock is asked only when the package
  // is on the device, since the condition stops at isMissing. With a start at 10:00 and a server
  // time of 9:00, a missing package goes to the opener and a stored one gets the alert.
  const isMissing = [META_DATA_PACKAGE_NOT_DOWNLOADED, META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS].includes(activity.downloadState)
  if (isMissing || (await getStatusOfTheActivity(activity)) !== ACTIVITY_YET_TO_START) await downloadActivity(activity, host)
  else await showAlert('This activity is YET TO VIEW')
}

type TestStatus = 'OverDue' | 'YetToUpload' | 'compleated' | 'Submitted'

/** The tap on a row that is overdue, submitted or waiting for its upload. */
export async function loadOverDueActivity(activity: ListedActivity, testStatus: TestStatus, host: ActivityHost): Promise<void> {
  // Overdue rows leave before the network check, so this step does not stop them when the device
  // is offline.
  if (testStatus === 'OverDue') return openOverdue(activity, host)
  // Offline this rejects, so neither an upload nor a repeat begins.
  await requireNetwork()
  return testStatus === 'YetToUpload' ? loadCompletedActivity(activity, host) : repeatPracticeTest(activity, testStatus, host)
}

/** The tap on a submitted assignment: opens it, or downloads it first. */
export async function redirectToAssignment(activity: ListedActivity, host: ActivityHost): Promise<void> {
  if (activity.downloadState === META_DATA_PACKAGE_DOWNLOADED) {
    await host.openSubmittedAssignment(activity)
    return
  }
  // The list row and the copy passed on get the same state. Without the change, an assignment
  // marked as submitted offline would reach the opener with that state, which means upload.
  const missing = { downloadState: META_DATA_PACKAGE_NOT_DOWNLOADED }
  host.updateRows(activity.scheduleUserId, missing)
  await downloadActivity({ ...activity, ...missing }, host)
}

/** Hands the activity to the opener of its type. */
async function downloadActivity(activity: ListedActivity, host: ActivityHost): Promise<void> {
  // A type other than these three calls no opener and ends silently. Only the assignment opener
  // also needs the scheduleId.
  const { type, assetId, scheduleUserId, scheduleId, name, downloadState } = activity
  if (type === TEST_ACTIVITY) await host.testClick(assetId, scheduleUserId, name, downloadState)
  if (type === LAB_ACTIVITY) await host.activityClick(assetId, scheduleUserId, name, downloadState)
  if (type === ASSINGMENT_ACTIVITY) await host.assignmentClick(assetId, scheduleUserId, scheduleId, name, downloadState)
}

/** Returns the state by the server's clock. An activity whose start is unreadable has not started. */
async function getStatusOfTheActivity({ startDate, endDate }: ListedActivity) {
  const now = await getCurrentServerTimeInMillis()
  // Infinity stands in for an unreadable date: each time is before such a start, and none is after
  // such an end, so an activity without a readable end never becomes overdue. Both limits belong
  // to the running period: exactly at the start or the end it is in progress.
  if (now < (parseStoredDate(startDate) ?? Infinity)) return ACTIVITY_YET_TO_START
  return now > (parseStoredDate(endDate) ?? Infinity) ? ACTIVITY_OVERDUE : ACTIVITY_IN_PROGRESS
}

async function openOverdue(activity: ListedActivity, host: ActivityHost): Promise<void> {
  // The alert only informs: once it is closed, the opener still runs. An assignment that was not
  // downloaded goes to the opener without it.
  if (activity.type === ASSINGMENT_ACTIVITY && activity.downloadState !== META_DATA_PACKAGE_NOT_DOWNLOADED)
    await showAlert('Assignment cannot be submitted after end date reached')
  await downloadActivity(activity, host)
}

/** Uploads a test or an assignment that was submitted offline. */
async function loadCompletedActivity(activity: ListedActivity, host: ActivityHost): Promise<void> {
  // Lab activities have no upload here, so the tap ends without a message.
  if (activity.type !== TEST_ACTIVITY && activity.type !== ASSINGMENT_ACTIVITY) return
  await busy(() => {
    showBusyMessage('Please wait while uploading...')
    return downloadActivity({ ...activity, downloadState: META_DATA_PACKAGE_OFFLINE_SUBMITTED }, host)
  })
}

/** Starts a new attempt of a completed practice test while submissions remain; otherwise opens the stored attempt. */
async function repeatPracticeTest(activity: ListedActivity, testStatus: TestStatus, host: ActivityHost): Promise<void> {
  const { assetId, scheduleUserId, name, downloadState, noOfSubmitted, noOfSubmission } = activity
  const isPracticeTest = activity.assetSubTypeName === 'RevisionTest'
  // With 'Submitted', equal counts end the tap for each kind of activity. With the other status,
  // only a practice test can be over: 3 of 3 is over, 2 of 3 is not.
  const isOver = testStatus === 'Submitted' ? noOfSubmitted === noOfSubmission : isPracticeTest && noOfSubmitted >= noOfSubmission
  if (isOver) return CustomMessage(SUBMISSIONS_OVER)
  if (!isPracticeTest) return

  const [attempt] = await selectRecords<Pick<Row<'Tests_metadata'>, 'status' | 'scheduledetailid'>>(sql`
    select status, scheduledetailid from Tests_metadata where ScheduledUserId = ${scheduleUserId} and UserID = ${store.get('UserID')}`)
  // Without a stored attempt of this user there is nothing to copy or open.
  if (!attempt) return
  const scheduleDetailId = String(attempt.scheduledetailid ?? '')
  // An attempt that is not completed is opened again instead of using up a submission. With 2 of 3
  // submitted and the status Completed, a new attempt is requested.
  const canRepeat = attempt.status === ACTIVITY_COMPLETED && noOfSubmitted < noOfSubmission
  if (canRepeat || testStatus === 'Submitted') store.set('scheduledetailid', scheduleDetailId)

  // Serves both as the direct way in and as the fallback when the request for a new attempt brings
  // no content.
  const openStoredAttempt = () => host.testClick(assetId, scheduleUserId, name, downloadState)
  await (canRepeat ? toLoadPracticeTest(activity, scheduleDetailId, host, openStoredAttempt) : openStoredAttempt())
}
