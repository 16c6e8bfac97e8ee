import { store } from '../../../base/store/store'
import { openPublishPage } from '../../../flows/assigning/openAssignPage'
import { redirectToTestAssign, redirectToTestPreview, storeChosenTest } from '../../../flows/tests/chosenTest'
import { busy } from '../../../frame/lifecycle/busy'
import { redirectOnline } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { CustomMessage } from '../../../plugin/toast'
import { type Assessment, GetTermTestInfo } from './AssessmentsTests.data'
import { showTermDetails } from './assessmentPopups'

/** The row actions that need nothing but their row. Each shows a toast and throws if offline. */
export const assessmentActions = {
  preview: (test: Assessment) => redirectToTestPreview(test, 'AssessmentsTests'),
  assign: (test: Assessment) => redirectToTestAssign(test, 'AssessmentsTests'),
  evaluate: (test: Assessment) => openMarksPage('EvaluateStudents', test),
  upload: (test: Assessment) => openMarksPage('FASAUploadStudentDetails', test),

  publish(test: Assessment) {
    storeChosenTest(test)
    return openPublishPage(test)
  },

  openPlacementReport: () =>
    redirectOnline('intermediate_page', () => {
      store.set('currentPage', 'AssessmentsTests')
      store.set('FromPage', 'placementTestReportPage')
    }),

  async openTermDetails(test: Assessment) {
    await requireNetwork()
    // Busy, or a second tap on a slow network would open a second pop-up.
    const details = await busy(() => GetTermTestInfo(test))
    if (details) showTermDetails(details)
    else CustomMessage('No data, please try again later.')
  },
}

function openMarksPage(name: 'EvaluateStudents' | 'FASAUploadStudentDetails', { assessmentId }: Assessment): Promise<void> {
  store.set('testId', assessmentId)
  store.set('selectedSectionId', '')
  return redirectOnline(name)
}
