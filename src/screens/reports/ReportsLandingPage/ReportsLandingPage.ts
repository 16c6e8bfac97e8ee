/*
 * Runs the reports landing page, where a class and subject are chosen before a report is opened.
 * Loading and both selectors end in show, which replaces the shared choice and redraws. The tiles
 * then leave for a report page.
 */
import { store } from '../../../base/store/store'
import type { WorkType } from '../../../flows/catalogue/catalogueKinds'
import { loadSubjectChoice, pickSection, pickSubject } from '../../../flows/catalogue/subjectChoice'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import type { SubjectChoice } from '../../../ui/forms/subjectSelectors'
import { type LandingActions, landingView } from './ReportsLandingPage.view'

/**
 * Empty until ready has loaded the choice, so the first view has its tiles disabled.
 */
let choice: SubjectChoice = { sections: [], subjects: [] }

const actions: LandingActions = {
  chooseSection: section => busy(async () => show(await pickSection(choice.sections, section))),
  chooseSubject: subject => show(pickSubject(choice, subject)),
  openReports,
  openCumulativeReport: () => redirect('CumulativeReport'),
  goHome: () => returnTo('Dashboard'),
}

page('ReportsLandingPage', {
  header: {},
  view: () => landingView(choice, actions),
  ready: async () => show(await loadSubjectChoice()),
})

function show(chosen: SubjectChoice): void {
  choice = chosen
  draw(landingView(choice, actions))
}

function openReports(type: WorkType): Promise<void> {
  // Stored before the redirect, because AllReports is opened without a parameter for the type.
  store.set('ScType', type)
  return redirect('AllReports')
}
