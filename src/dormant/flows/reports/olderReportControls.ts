import { TEST_STARTED_NOT_SUBMITTED, TEST_SUBMITTED } from '../../../base/codes/submissionStates'
import { store } from '../../../base/store/store'

// The state of controls on earlier report pages.

/** Returns the style class for the background of a student's test status. */
export function submittedTestStatus(status: number): string {
  if (status === TEST_SUBMITTED) return 'greenBg'
  return status === TEST_STARTED_NOT_SUBMITTED ? 'yellowBg' : 'redBg'
}

/** Returns the one tab and the one picker that the summary report shows for the value of its selector. */
export const HideandShowReportsPart = (tab: string) => ({ tab, picker: tab === 'TrackingTab' ? 'SubjectSelection' : 'AssessmentSelection' })

const mainBoxes: Partial<Record<string, string>> = {
  TestReportTab: 'TestCheckBox',
  AssignmentReportTab: 'AssignmentMainCheckBox',
  LabActivityReportTab: 'LabActivityMainCheckBox',
}

/** Toggles one schedule's check box. `boxes` holds whether each schedule is checked; the open tab's main box is checked when all are. */
export function CheckBoxChanged(boxes: Readonly<Record<string, boolean>>, scheduleId: string) {
  const changed = { ...boxes, [scheduleId]: !boxes[scheduleId] }
  const id = mainBoxes[store.get('ReportSelectionVal')] ?? 'LessonMainCheckBox'
  return { boxes: changed, mainBox: { id, isChecked: Object.values(changed).every(Boolean) } }
}
