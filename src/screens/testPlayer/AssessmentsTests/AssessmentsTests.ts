import { store } from '../../../base/store/store'
import { onlineListSync } from '../../../flows/sync/onlineListSync'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnToDashboard } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { GetPlacementTestForTeacher } from './AssessmentsTests.data'
import { type AssessmentList, assessmentsView } from './AssessmentsTests.view'
import { assessmentActions } from './assessmentActions'
import {
  type Choice,
  callGetAcademicYearsAPI,
  emptyChoice,
  isComplete,
  resolveChoice,
  storeChoice,
  storedChoice,
  type WantedChoice,
} from './assessmentChoice'
import { printQuestionPaper } from './questionPaper'

const { syncToServer, on } = onlineListSync(loadAssessmentDetails)

let choice = emptyChoice
let list: AssessmentList = 'loading'

page('AssessmentsTests', {
  header: { sync: syncToServer },
  view,
  on,
  async ready() {
    store.set('previousPageName', 'AssessmentsTests')
    store.set('redirectTo', 'AssessmentsTests')
    await loadAssessmentDetails()
  },
})

/**
 * Fetches and draws the list for the stored choice with this change. Pickers, stored keys and rows change together or not at
 * all, since the rows' actions go by the keys.
 */
async function loadAssessmentDetails(change: Partial<WantedChoice> = {}): Promise<void> {
  try {
    await requireNetwork()
    const years = choice.years.selected ? choice.years.entries : await callGetAcademicYearsAPI()
    const next = await resolveChoice(years, { ...storedChoice(), ...change })
    // The first choice has no rows to keep, so the pickers are filled even if its list fails.
    if (choice === emptyChoice) adopt(next)
    list = isComplete(next) ? await GetPlacementTestForTeacher(next) : 'incomplete'
    adopt(next)
  } finally {
    if (list === 'loading') list = 'unavailable'
    draw(view())
  }
}

function adopt(next: Choice): void {
  choice = next
  storeChoice(next)
}

function view() {
  return assessmentsView({
    choice,
    list,
    actions: { ...assessmentActions, print: test => printQuestionPaper(test, choice) },
    choose: change => busy(() => loadAssessmentDetails(change)),
    back: returnToDashboard,
    retry: () => busy(loadAssessmentDetails),
    refresh: syncToServer,
  })
}
