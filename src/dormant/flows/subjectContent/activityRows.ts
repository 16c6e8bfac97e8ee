/*
 * Turns a listed activity into the card that a list shows: title, icon, status, rank, detail lines
 * and the handler of a tap. `activityRow` picks a builder by the activity's state, and the
 * builders share small helpers that each return a list of lines, empty when there is nothing to
 * show, so they can be spread into `details`. Building a card changes nothing; the handlers in
 * `activityTaps` run only when the card is tapped and get the same activity and host.
 */
import { ASSINGMENT_ACTIVITY, LAB_ACTIVITY, LEARNING_RES } from '../../../base/codes/contentKinds'
import { META_DATA_PACKAGE_UPLOADED_FAILURE } from '../../../base/codes/downloadStates'
import { DATE_FRMT_DISPLAY } from '../../../base/time/dateFormats'
import type { ResourceIconName } from '../../../ui/resources/resourceIcons'
import { loadInprogressActivity, loadOverDueActivity, loadYetToStartActivity, redirectToAssignment } from './activityTaps'
import type { ActivityHost, ListedActivity } from './listedActivity'
import { dateLine, isLater, type ListRow, scheduleLines } from './listRow'

type RowBuilder = (activity: ListedActivity, host: ActivityHost) => ListRow

const cloneYetToStartActivity: RowBuilder = (activity, host) => ({
  ...unfinishedRow(activity, activity.endDate),
  sortType: 4,
  status: { label: 'Yet To View', tone: 'neutral' },
  open: () => loadYetToStartActivity(activity, host),
})

/**
 * Unlike the other unfinished states, a rejected activity shows its extended date as the due date.
 * A tap does the same as on one in progress.
 */
const cloneToRejectedActivity: RowBuilder = (activity, host) => ({
  ...unfinishedRow(activity, activity.extendedDate),
  sortType: 1,
  status: { label: 'Rejected', tone: 'warning' },
  open: () => loadInprogressActivity(activity, host),
})

const cloneToOverdueActivity: RowBuilder = (activity, host) => ({
  ...unfinishedRow(activity, activity.endDate),
  sortType: 2,
  status: { label: isAssignment(activity) ? 'Not Submitted' : 'OverDue', tone: 'bad' },
  open: () => loadOverDueActivity(activity, 'OverDue', host),
})

const cloneToInProgressActivity: RowBuilder = (activity, host) => ({
  ...unfinishedRow(activity, activity.endDate),
  sortType: 3,
  status: { label: isAssignment(activity) ? 'Not submitted' : 'InProgress', tone: 'ongoing' },
  open: () => loadInprogressActivity(activity, host),
})

/**
 * This builder does not use `unfinishedRow`, because the card shows a fixed download state instead
 * of the activity's own, and the date of submission instead of the weightage.
 */
const cloneToYetToUploadActivity: RowBuilder = (activity, host) => ({
  title: activity.name,
  icon: getActivityIcon(activity.type),
  sortType: 5,
  status: { label: 'SUMBITTED', tone: 'waiting' },
  details: [...extendedSchedule(activity), ...submittedLine(activity)],
  // The card offers the upload in this state.
  download: { state: META_DATA_PACKAGE_UPLOADED_FAILURE },
  open: () => loadOverDueActivity(activity, 'YetToUpload', host),
})

/**
 * An assignment gets neither an icon nor the lines for submission date and marks, and its tap goes
 * straight to `redirectToAssignment`. Other types are marked late by comparing with `endDate`, not
 * with the extension shown in the details.
 */
const cloneToSubmittedActivity: RowBuilder = (activity, host) =>
  isAssignment(activity)
    ? {
        title: activity.name,
        sortType: 5,
        status: { label: 'Completed', tone: 'good' },
        details: [...extendedSchedule(activity), ...weightedScoreLine(activity)],
        open: () => redirectToAssignment(activity, host),
      }
    : {
        title: activity.name,
        icon: isLater(activity.submittedDate, activity.endDate) ? 'images/LateSubmission.png' : getActivityIcon(activity.type),
        sortType: 5,
        status: { label: 'Submitted', tone: 'good' },
        details: [...extendedSchedule(activity), ...submittedLine(activity), ...marksLine(activity), ...weightedScoreLine(activity)],
        // The spelling 'compleated' is the value passed to `loadOverDueActivity`; change it only
        // together with the code that compares it.
        open: () => loadOverDueActivity(activity, 'compleated', host),
      }

/**
 * The `Record` type demands a builder for each state, so a new state without one does not compile.
 */
const builders: Record<ListedActivity['state'], RowBuilder> = {
  yetToStart: cloneYetToStartActivity,
  rejected: cloneToRejectedActivity,
  overdue: cloneToOverdueActivity,
  inProgress: cloneToInProgressActivity,
  yetToUpload: cloneToYetToUploadActivity,
  submitted: cloneToSubmittedActivity,
}

/** Returns the card of an activity in its state, with the tap of that state. */
export const activityRow: RowBuilder = (activity, host) => builders[activity.state](activity, host)

const activityIcons = new Map<string, ResourceIconName>([
  [LAB_ACTIVITY, 'images/LabActivities.png'],
  [ASSINGMENT_ACTIVITY, 'images/Homeworks.png'],
  [LEARNING_RES, 'images/LearningResources.png'],
])

/**
 * Tests are not in the map; they and unknown types get the tests icon.
 */
const getActivityIcon = (type: string) => activityIcons.get(type) ?? 'images/Tests.png'

const isAssignment = ({ type }: ListedActivity) => type === ASSINGMENT_ACTIVITY

/**
 * The id may be a number or a text. A missing id, '', 0 and '0' mean that the activity does not
 * count; '0' needs its own check because a non-empty text is truthy.
 */
const countsForTerm = ({ termAssessmentId }: ListedActivity) => Boolean(termAssessmentId) && termAssessmentId !== '0'

const unfinishedRow = (activity: ListedActivity, dueDate: string | undefined) => ({
  title: activity.name,
  icon: getActivityIcon(activity.type),
  details: [...scheduleLines(activity.startDate, dueDate), ...(countsForTerm(activity) ? [`Weightage : ${activity.weightage ?? 0}%`] : [])],
  download: { state: activity.downloadState, sizeInMb: activity.sizeInMb },
})

/**
 * An extension can be missing or stored as '', a space or the text 'null'. In these cases the due
 * date falls back to `endDate`.
 */
const extendedSchedule = ({ startDate, endDate, extendedDate = '' }: ListedActivity) =>
  scheduleLines(startDate, ['', ' ', 'null'].includes(extendedDate) ? endDate : extendedDate)

const submittedLine = ({ submittedDate }: ListedActivity) => dateLine('Submitted Date: ', submittedDate, DATE_FRMT_DISPLAY)

/**
 * Only missing marks drop the line. Marks of 0 still show, as in '0.00 / 10.00'.
 */
const marksLine = ({ obtainedMarks, totalMarks }: ListedActivity) =>
  obtainedMarks === undefined || totalMarks === undefined ? [] : [`${obtainedMarks.toFixed(2)} / ${totalMarks.toFixed(2)}`]

function weightedScoreLine(activity: ListedActivity): string[] {
  const { weightage = 0, obtainedMarks = 0, totalMarks = 0 } = activity
  // The marks are rounded before the calculation, so the score agrees with the marks on the card.
  // For weightage 30 and marks 6.666 of 10 it is 30 * 6.67 / 10 = 20.01, where unrounded marks
  // would give 20.00.
  const score = calculateWeighedScoreForTermAssessment(weightage, asShown(obtainedMarks), asShown(totalMarks))
  // The score is text, so '0.00' is truthy and is shown; only the undefined score for a total of 0
  // drops the line.
  return countsForTerm(activity) && score ? [`Weighted Score : ${score}`] : []
}

const asShown = (marks: number) => Number(marks.toFixed(2))

/** Returns the score with two decimals, or nothing for a total of 0. */
const calculateWeighedScoreForTermAssessment = (weightage: number, obtainedMarks: number, totalMarks: number) =>
  totalMarks ? ((weightage * obtainedMarks) / totalMarks).toFixed(2) : undefined
