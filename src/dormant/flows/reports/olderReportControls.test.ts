/*
 * Checks the pure functions behind the report controls; only the check box test needs the store,
 * which tells it the open tab.
 */
import { expect, test } from 'vitest'
import { store } from '../../../base/store/store'
import { CheckBoxChanged, HideandShowReportsPart, submittedTestStatus } from './olderReportControls'

test('an unknown test status counts as not submitted', () => {
  expect([0, 1, 2, 7].map(submittedTestStatus)).toEqual(['redBg', 'yellowBg', 'greenBg', 'redBg'])
})

test('only the tracking tab is filtered by subject', () => {
  expect(['TrackingTab', 'SummaryTab'].map(tab => HideandShowReportsPart(tab).picker)).toEqual(['SubjectSelection', 'AssessmentSelection'])
})

// Tapping 8102 completes the set, so the main box is checked; tapping 8101 empties it.
// LessonReportTab has no entry of its own among the main boxes and gets the fallback id.
test.each([
  ['TestReportTab', '8102', { 8101: true, 8102: true }, { id: 'TestCheckBox', isChecked: true }],
  ['LessonReportTab', '8101', { 8101: false, 8102: false }, { id: 'LessonMainCheckBox', isChecked: false }],
])('on %s the main box follows a tap on %s', (tab, scheduleId, boxes, mainBox) => {
  store.set('ReportSelectionVal', tab)
  expect(CheckBoxChanged({ 8101: true, 8102: false }, scheduleId)).toEqual({ boxes, mainBox })
})
