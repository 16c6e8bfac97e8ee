import type { PageName } from '../../base/pages'
import { isZORVThemeRequired } from '../../base/settings/configuration'
import { lendChosenCourse } from '../../base/store/chosenCourse'
import { store } from '../../base/store/store'
import { busy } from '../lifecycle/busy'
import { currentAddress, currentPage } from './currentPage'
import { redirect } from './navigation'
import { requireNetwork } from './requireNetwork'
import { confirmLeaving } from './unsavedInput'

interface Destination {
  page: PageName
  needsNetwork?: boolean
  /** The stored key that receives the page to return to. */
  returnKey?: 'currentPage' | 'profilePreviousPage'
  /** Stores what the page should show. */
  prepare?(): void
}

/** The pages that header and menu link to. */
const destinations = {
  home: { page: 'DashboardNew' },
  notifications: { page: 'notification', needsNetwork: true },
  profile: { page: 'Profile', returnKey: 'profilePreviousPage' },
  timetable: { page: 'ScheduleDay', prepare: forgetShownDay },
  assignWork: { page: 'TopicCurriculumPrompt' },
  classReports: { page: 'ReportsLandingPage', prepare: forgetChosenSubject },
  learningTools: { page: 'LearningTools' },
  assessments: { page: 'AssessmentsTests', needsNetwork: true, prepare: choosePlacementTests },
  onlineClassroom: { page: 'VirtualClassroom', needsNetwork: true },
  leaderboardQuiz: { page: 'LeaderboardQuiz', needsNetwork: true },
  reports: { page: 'intermediate_page', needsNetwork: true, returnKey: 'currentPage', prepare: chooseAllReports },
  settings: { page: 'Version', returnKey: 'currentPage' },
} as const satisfies Record<string, Destination>

export type DestinationName = keyof typeof destinations

/** Opens the destination, unless it is the current page. */
export async function goTo(name: DestinationName): Promise<void> {
  const { needsNetwork, returnKey, prepare }: Destination = destinations[name]
  if (returnKey && !isCurrentPage(name)) store.set(returnKey, currentAddress())
  if (needsNetwork) await requireNetwork()
  if (isCurrentPage(name)) return
  await confirmLeaving()
  prepare?.()
  await busy(() => redirect(pageOf(name)))
}

/** Opens the timetable on today. */
export const redirectToTimetable = () => goTo('timetable')

/** Opens the class reports on the first class section and its first subject. */
export const redirectToReportsPage = () => goTo('classReports')

export const isCurrentPage = (name: DestinationName) => currentPage().name === pageOf(name)

/** In the classic theme, "home" on the other dashboard leads back to the classic one. */
function pageOf(name: DestinationName): PageName {
  const { page } = destinations[name]
  return page === 'DashboardNew' && currentPage().name === page && !isZORVThemeRequired ? 'Dashboard' : page
}

function forgetShownDay(): void {
  store.remove('shownDate')
  store.remove('forTimeTable')
}

function forgetChosenSubject(): void {
  lendChosenCourse()
  store.set('subjectId', '')
  store.set('ClassSectionId', '')
}

function chooseAllReports(): void {
  store.set('FromPage', 'reportPage')
  // Clears the filter left by an earlier visit to a book's reports.
  store.set('isFromPage', '')
}

function choosePlacementTests(): void {
  store.set('selectedClassId', '')
  store.set('selectedAcademicYearId', '')
  store.set('selectedAssessmentText', 'Placement test')
  // A subject's id here would show the tests of that subject.
  store.set('selectedSubjectId', '0')
}
