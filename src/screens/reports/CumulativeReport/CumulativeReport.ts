// Year, class section and assessment form a chain: choosing one fills the next selector and makes its choice too.
import { store } from '../../../base/store/store'
import { storedOrFirst } from '../../../flows/catalogue/subjectChoice'
import { busy, busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import type { Named } from '../../../ui/forms/subjectSelectors'
import { type ReportScope, type StudentTotal, storedAssessments, storedSections, storedTotals, storedYears } from './CumulativeReport.data'
import { type CumulativeActions, type CumulativeState, cumulativeView } from './CumulativeReport.view'
import { checkAndInsertCumulativeData, checkAndInsertOrDisplayYears } from './cumulativeDownload'

/**
 * Replaced as a whole at each change. `chosenScope` reads the year and section from here, so they
 * must be in it before a report is fetched or read.
 */
let state: CumulativeState = { years: [], sections: [], assessments: [], offersAssessments: false }

/** After "Sync", every report that is chosen on this page is fetched again. */
let hasSynced = false

// The menu is locked during a fetch, so that "Sync" starts no second one.
const actions: CumulativeActions = {
  chooseYear: year => busyWithSyncLocked(() => showYear(year)),
  chooseSection: section => busyWithSyncLocked(() => showSection(section)),
  // Reads stored rows only and starts no fetch, so the menu can stay unlocked.
  chooseAssessment: assessment => busy(() => DisplayCumulativeReport(assessment)),
  offerAssessments: () => update({ offersAssessments: true }),
  openStudent,
  // Leaves the sync flag as it is: before any "Sync", stored years are used again and only what is
  // missing is requested.
  retry: () => busyWithSyncLocked(setYearDrp),
  back: () => returnTo('ReportsLandingPage'),
}

page('CumulativeReport', {
  header: { sync },
  view: () => cumulativeView(state, actions),
  ready: () => busyWithSyncLocked(setYearDrp),
})

function sync(): Promise<void> {
  // Must be set before the chain starts, as each step reads it. Nothing resets it.
  hasSynced = true
  return busyWithSyncLocked(setYearDrp)
}

/**
 * Each step returns the promise of the next, so the busy state lasts until the report or the
 * notice is drawn.
 */
async function setYearDrp(): Promise<void> {
  // A failed request does not end the chain; years stored earlier can still be offered.
  const hasFailed = !(await checkAndInsertOrDisplayYears(hasSynced))
  const years = await storedYears()
  // A stored year is looked up by ID alone, so one that is no longer listed gives the first year.
  // The current year counts only when no choice is stored.
  const year = years.find(({ id, isCurrent }) => (store.has('YearSelection') ? id === store.get('YearSelection') : isCurrent)) ?? years[0]
  update({ hasFailed, years, year })
  return year ? showYear(year) : ShowNoReportsDataAvailable()
}

async function showYear(year: Named): Promise<void> {
  store.set('YearSelection', year.id)
  const sections = await storedSections()
  const section = storedOrFirst(sections, store.get('ClassSectionId'))
  // Puts the year into the state before `showSection` builds its scope from it.
  update({ year, sections, section })
  return section ? showSection(section) : ShowNoReportsDataAvailable()
}

async function showSection(section: Named): Promise<void> {
  store.set('ClassSectionId', section.id)
  store.set('ClassSelectionName', section.name)
  // The last report must not stand under the new name while this one is fetched.
  update({ section, students: undefined })
  const hasFailed = !(await checkAndInsertCumulativeData(chosenScope(), hasSynced))
  // Assigned without drawing, since both ways on from here end in `update`.
  state = { ...state, hasFailed, assessments: await storedAssessments(chosenScope()) }
  const assessment = storedOrFirst(state.assessments, store.get('AssessmentSelection'))
  return assessment ? DisplayCumulativeReport(assessment) : ShowNoReportsDataAvailable()
}

async function DisplayCumulativeReport(assessment: Named): Promise<void> {
  store.set('AssessmentSelection', assessment.id)
  store.set('AssessmentSelectionName', assessment.name)
  const students = await storedTotals(chosenScope(), assessment.id)
  // An empty list also hides the assessment selector; the view then offers a button to bring it
  // back.
  update({ assessment, students, offersAssessments: students.length > 0 })
}

function ShowNoReportsDataAvailable(): void {
  // An empty list, unlike undefined, makes the view show a notice. `hasFailed` is kept, because it
  // decides which one.
  update({ assessments: [], students: [], offersAssessments: false })
}

/**
 * Hands the row over through the store, so the keys must be written before the redirect.
 */
function openStudent({ id, name, classId, scored, maximum, grade, rank }: StudentTotal): Promise<void> {
  store.set('studentId', id)
  store.set('StudentName', name)
  store.set('ClassId', classId)
  store.set('StdMarksScored', scored)
  store.set('StdTotalMarks', ` ${maximum}`)
  store.set('StdClass', grade)
  store.set('StdRank', rank)
  return redirect('CumulativeDetailReport')
}

/**
 * Evaluated at each call, so it follows the latest state.
 */
const chosenScope = (): ReportScope => ({ yearId: state.year?.id ?? '', classSectionId: state.section?.id ?? '' })

/**
 * A key that is given as undefined overwrites the old value, which is how `showSection` clears the
 * students.
 */
function update(change: Partial<CumulativeState>): void {
  state = { ...state, ...change }
  draw(cumulativeView(state, actions))
}
