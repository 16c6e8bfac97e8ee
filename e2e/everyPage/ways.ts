// How a teacher gets to every page of the app, and back.
import type { PageName } from '../../src/base/pages'
import type { Keys } from '../steps/appSteps'
import { switches, type Teacher } from '../teacher'
import { SHOWN_ENDING } from './schoolTexts'

/** Leaves out the pages that the benchmark adds. */
export type AppPage = Exclude<PageName, `Benchmark${string}`>

/**
 * Begins on `DashboardNew` with a class on the device. `home` must be the page on which the tour
 * really starts: after a page entered straight from the tour, `visitAll` returns there unless
 * `back` is null.
 */
const shipped = { classOnDevice: 'VII', settings: {}, home: 'DashboardNew' } as const
const classroom = { classOnDevice: 'none', settings: switches.classroom, home: 'Dashboard' } as const

/** Each tour is one test, on a device of its own. It begins on the page `home`. */
export const tours = {
  'first start': { classOnDevice: undefined, settings: {}, home: undefined },
  menu: shipped,
  content: shipped,
  marking: shipped,
  books: { ...shipped, classOnDevice: 'IX' },
  classroom,
  'live class': classroom,
  schedules: classroom,
  reports: classroom,
} as const

/**
 * Tour names and page names share one space, because `pagesOpenedFrom` compares `from` with both
 * alike. A tour named like a page would also lead to the pages behind that page.
 */
export type TourName = keyof typeof tours

/**
 * One edge of a tree. `visitAll` goes down from a tour along `from`: it inspects a page, visits
 * what opens from it, and only then takes the way back. So `notificationDetails` is seen between
 * the arrival on `notification` and the return to `DashboardNew`.
 */
export interface Way {
  /** The page that leads here, or the tour on whose first page the way begins. */
  from: AppPage | TourName
  /**
   * Begins where the last visit ended: on the page in `from`, or on an earlier neighbour whose
   * `back` is null. It may end with the tap, since `visit` waits for the page afterwards.
   */
  enter(teacher: Teacher): Promise<unknown>
  /** Set for a page that moves on by itself: the request that is held back to keep it on the screen. */
  waitsFor?: RegExp
  /** The name of the control that leads back; "Back" by default, null if there is none. */
  back?: string | null
  asksBeforeLeaving?: boolean
  /** Where that control leads, if not to the page that led here. */
  backTo?: AppPage
}

type Enter = Way['enter']

/**
 * For a page that comes without a tap: the first page of a tour, or `Login`, which follows once
 * `visit` releases the request that kept `splash` on the screen.
 */
const stays: Enter = async () => {}
/**
 * Takes the first match, where Playwright would refuse to tap one of several. That lets
 * `taps('Actions for')` give only the beginning of a name and open the first such menu.
 */
const taps = (name: string) => (teacher: Teacher) => teacher.button(name).first().tap()
/**
 * Needed inside `steps` after a tap that changes the page: the page being left may still count as
 * ready, and the next step would act on it.
 */
const reaches = (name: AppPage) => (teacher: Teacher) => teacher.standsOn(name)
const chooses = (picker: string, label: string) => (teacher: Teacher) => teacher.testLists.chooses(picker, label)
/**
 * Subjects are named by the school, whose texts carry an ending in these tours. 'Science' is
 * therefore chosen as 'Science' plus `SHOWN_ENDING`, whereas 'VII-A' or 'SA2' goes through
 * `chooses` as it stands.
 */
const choosesSubject = (name: string) => chooses('Subject', name + SHOWN_ENDING)
/**
 * Part of the tab's name is enough, but without `first` it must fit one tab only, or the tap
 * fails.
 */
const choosesTab = (name: string) => (teacher: Teacher) => teacher.screen.getByRole('tab', { name }).tap()
const tapsOnCard = (action: string, title: string) => (teacher: Teacher) => teacher.testLists.taps(action, title)
const opensStage = (title: string) => (teacher: Teacher) => teacher.lessons.opensStage(title)
/**
 * `hasText` looks for a part of the card's text, so the title needs no ending. If several cards
 * contain it, the first button of the first card is tapped.
 */
const opensWork = (title: string) => (teacher: Teacher) =>
  teacher.screen.locator('.work-card').filter({ hasText: title }).getByRole('button').first().tap()
/**
 * Stays inside the dialog, as the page behind it may have a button of the same name. The exact
 * name keeps 'Assign' from also fitting an entry such as 'Assign Work'.
 */
const tapsInDialog = (name: string) => (teacher: Teacher) =>
  teacher.screen.getByRole('dialog').getByRole('button', { name, exact: true }).tap()

/** Runs the steps one after the other, each on a page that is not busy. */
const steps =
  (...list: Enter[]): Enter =>
  async teacher => {
    for (const step of list) {
      // Checked before each step but not after the last, because `visit` does its own waiting. If
      // choosing a class makes the page busy, the subject is chosen only when it is ready again.
      await teacher.screen.locator('html[data-state=ready]').waitFor({ state: 'attached' })
      await step(teacher)
    }
  }

const fromMenu = (entry: string) => steps(taps('Menu'), tapsInDialog(entry))
/**
 * The row is part of the button's name: `fromRowMenu('the schedule', 'Add Students')` taps
 * 'Actions for the schedule', then 'Add Students' in the dialog.
 */
const fromRowMenu = (row: string, entry: string) => steps(taps(`Actions for ${row}`), tapsInDialog(entry))
const listsWork = (subject: string, go: string) => steps(choosesSubject(subject), teacher => teacher.player.control(go).tap())
/**
 * Starts on `AllReports`, whose rows depend on the tile tapped before. It returns to the landing
 * page, taps another tile, and arrives on `AllReports` again, now with the row it needs. The way
 * back later leads to this list, so the next report has to go round again.
 */
const opensReport = (tile: string, rowText: string) =>
  steps(taps('Back'), reaches('ReportsLandingPage'), taps(tile), reaches('AllReports'), taps(rowText))

/** For the few pages to which no control leads. */
const byName =
  (name: AppPage, keys: Keys = {}) =>
  (teacher: Teacher) =>
    teacher.opensPage(name, { keys })

/**
 * The type demands an entry for each `AppPage`. Pages with the same `from` are visited in the
 * order written here, and each hands its state on to the next. `TestDetailReport` must come before
 * the `opensReport` entries, since it taps a row of the list that 'Test Report' opened. If the
 * `from` of some pages form a circle, no tour reaches them, and `unvisitedPages` lists them.
 */
export const ways: Record<AppPage, Way> = {
  splash: { from: 'first start', enter: ({ page }) => page.goto('/'), waitsFor: /\.wasm/, back: null },
  Login: { from: 'splash', enter: stays, back: null },
  TermsCondition: { from: 'Login', enter: teacher => teacher.signsIn('newcomer', 'newcomer'), back: null },
  PasswordChange: { from: 'TermsCondition', enter: steps(({ screen }) => screen.getByRole('checkbox').tap(), taps('Accept')), back: null },
  DownloadPreloadedContents: {
    from: 'PasswordChange',
    async enter({ screen, choosesPassword, confirms }) {
      await screen.getByRole('combobox', { name: 'Security question' }).selectOption({ index: 1 })
      await screen.getByLabel('Security answer').fill('Lakshmi')
      await choosesPassword('monsoon 7')
      // Leads to the page that asks for `SUBJECT_DETAILS`. `visit` begins to hold that request
      // back before it calls `enter`; otherwise the page could move on before it is inspected.
      await confirms()
    },
    waitsFor: /SUBJECT_DETAILS/,
    back: null,
  },

  DashboardNew: { from: 'menu', enter: stays, back: null },
  Profile: { from: 'DashboardNew', enter: taps('My profile'), back: 'Close' },
  Resources: { from: 'DashboardNew', enter: byName('Resources'), back: 'Close' },
  notification: { from: 'DashboardNew', enter: taps('Notifications') },
  notificationDetails: { from: 'notification', enter: taps("Parents' evening on Friday") },
  VirtualClassroom: { from: 'DashboardNew', enter: fromMenu('Online Classroom') },
  LeaderboardQuiz: { from: 'DashboardNew', enter: fromMenu('Leaderboard Quiz'), back: 'Close' },
  LeaderboardQuizReport: { from: 'LeaderboardQuiz', enter: tapsOnCard('Report', 'Fractions Face-off'), back: 'Close' },
  Version: { from: 'DashboardNew', enter: fromMenu('Settings'), back: 'Close' },
  About: { from: 'Version', enter: taps('About'), back: 'Close' },
  Contact: { from: 'Version', enter: taps('Contact us'), back: 'Close' },
  NetworkError: { from: 'DashboardNew', enter: byName('NetworkError') },
  intermediate_page: { from: 'DashboardNew', enter: fromMenu('Reports') },
  LearningTools: { from: 'DashboardNew', enter: fromMenu('Learning Tools'), back: 'Morning Bell, home' },
  DownloadSubjectData: { from: 'DashboardNew', enter: taps('Switch Class'), back: 'Launch' },
  gateway: { from: 'DashboardNew', enter: byName('gateway'), back: null },

  LessonandLearning: { from: 'content', enter: taps('Science') },
  LearningResourcedata: { from: 'LessonandLearning', enter: taps('Learning Resources') },
  ContentDisclaimer: { from: 'LearningResourcedata', enter: taps('Content Disclaimer'), back: 'Close' },
  Tests: { from: 'LessonandLearning', enter: taps('Test') },
  instruction: { from: 'Tests', enter: tapsOnCard('Preview', 'Nutrition in Plants'), back: 'Close' },
  PreviewTest: { from: 'instruction', enter: taps('Start') },
  AssignActivity: { from: 'Tests', enter: tapsOnCard('Assign', 'Test: Heat'), back: 'Cancel' },
  LessonPlans: { from: 'LessonandLearning', enter: taps('Lesson Plans') },
  ChapterPlan: { from: 'LessonPlans', enter: taps('Chapter Plan') },
  LessonPreview: { from: 'LessonPlans', enter: ({ lessons }) => lessons.previews('How a leaf makes food') },
  PreviewAssignment: {
    from: 'LessonPreview',
    enter: steps(opensStage('Home'), taps('View Nutrition in Plants: explain it at home')),
  },
  Activities: {
    from: 'LessonandLearning',
    enter: steps(
      byName('Activities'),
      ({ button }) => button('Refresh').press('Enter'),
      ({ testLists }) => testLists.card('explain it at home').waitFor(),
    ),
  },

  AssignedDataDetails: { from: 'marking', enter: ({ hub }) => hub.lists(`Mathematics${SHOWN_ENDING}`) },
  ManageTestScheduleUser: { from: 'AssignedDataDetails', enter: opensWork('Practice: Integers and Fractions') },
  PractiseTestAttemptsDetailPage: { from: 'ManageTestScheduleUser', enter: taps('Attempts: Ananya Iyer') },
  Review: { from: 'PractiseTestAttemptsDetailPage', enter: ({ screen }) => screen.getByRole('row').last().getByRole('button').tap() },
  OfflineActivityEvaluation: { from: 'AssignedDataDetails', enter: opensWork('Measuring with a protractor') },
  ManageLearningResourceScheduleUser: {
    from: 'AssignedDataDetails',
    enter: steps(choosesTab('Learning Resources'), opensWork('Below zero in the mountains')),
  },
  AssessmentsTests: { from: 'marking', enter: fromMenu('Assessments') },
  PublishPT: { from: 'AssessmentsTests', enter: tapsOnCard('Publish', 'Placement Test'), back: 'Cancel' },
  EvaluateStudents: {
    from: 'AssessmentsTests',
    enter: steps(chooses('Assessment', 'Formative Assessments'), tapsOnCard('Evaluate', 'Mathematics: Unit Test 1')),
  },
  FASAQuestionWise: { from: 'EvaluateStudents', enter: taps('Evaluate') },
  FASAUploadStudentDetails: { from: 'AssessmentsTests', enter: tapsOnCard('Upload', 'Mathematics: Unit Test 1') },

  MyBooksData: { from: 'books', enter: ({ books }) => books.opensShelf('Science'), backTo: 'LessonandLearning' },
  ScoPlayerLoader: {
    from: 'MyBooksData',
    async enter({ page, books, reads, confirms }) {
      await books.downloads('Meera and the Slowest Bus')
      await books.taps('Meera and the Slowest Bus')
      // Looked up in `page` rather than in the teacher's `screen`, because this button stands in
      // the outer document and not in the frame of the shown page.
      await page.getByRole('button', { name: 'Cancel' }).tap()
      // The offer must be on the screen before it can be confirmed, hence the chain.
      await reads('Click OK to play without downloading.').then(confirms)
      await books.isOnPage(1)
    },
    back: 'Close',
  },

  Dashboard: { from: 'classroom', enter: steps(chooses('Class', 'VII-A'), listsWork('Mathematics', 'GO')), back: null },
  ManageAssignScheduleUser: {
    from: 'Dashboard',
    enter: steps(choosesTab('Homeworks'), opensWork("Grandmother's recipe")),
  },
  AssignmentEvaluation: { from: 'ManageAssignScheduleUser', enter: taps('Evaluate: Zoya Ansari') },
  Rubrics: { from: 'AssignmentEvaluation', enter: taps('Grades') },
  ManageLabActScheduleUser: {
    from: 'Dashboard',
    enter: steps(listsWork('Science', 'GO'), choosesTab('Lab'), opensWork('Which cup keeps tea warm?')),
  },
  ReviewLabActivity: { from: 'ManageLabActScheduleUser', enter: taps('Evaluate: Ananya Iyer'), asksBeforeLeaving: true },
  profile1: { from: 'classroom', enter: steps(byName('profile1'), chooses('Class', 'VII-A')), back: null },
  ScheduleDay: { from: 'live class', enter: fromMenu('Timetable') },
  TeachingConectResoursceSharing: {
    from: 'live class',
    enter: steps(taps('Take Class: VII-A'), ({ liveClass }) => liveClass.hasStarted(), opensStage('Procedure')),
    back: null,
  },
  PreviewLabActivity: { from: 'TeachingConectResoursceSharing', enter: taps('View Testing a leaf for starch') },
  EyesOnTeacher: { from: 'TeachingConectResoursceSharing', enter: choosesTab('Eyes on Teacher'), back: null },

  TopicCurriculumPrompt: {
    from: 'schedules',
    enter: steps(fromMenu('Assign Work'), reaches('TopicCurriculumPrompt'), chooses('Class', 'VII-A'), choosesSubject('Mathematics')),
  },
  Adduser: { from: 'TopicCurriculumPrompt', enter: fromRowMenu('Test: Lines and Angles', 'Assign') },
  ManageTest: { from: 'TopicCurriculumPrompt', enter: fromRowMenu('Test: Lines and Angles', 'Manage') },
  ManageAddUser: { from: 'ManageTest', enter: fromRowMenu('the schedule', 'Add Students') },
  PreviewLesson: {
    from: 'TopicCurriculumPrompt',
    enter: steps(chooses('Type', 'Lesson'), choosesTab('Recommended'), taps('Actions for'), tapsInDialog('Preview')),
  },
  ReportsLandingPage: {
    from: 'reports',
    enter: steps(fromMenu('Class Reports'), reaches('ReportsLandingPage'), chooses('Class', 'VII-A'), choosesSubject('Mathematics')),
    back: 'Dashboard',
  },
  AllReports: { from: 'ReportsLandingPage', enter: taps('Test Report') },
  TestDetailReport: { from: 'AllReports', enter: taps('Test: Fractions and Decimals') },
  EssayTypeEvaluation: {
    from: 'TestDetailReport',
    enter: byName('EssayTypeEvaluation', { StudentID: 1790107, StudentName: 'Zoya Ansari', ScheduleUserId: 810207 }),
  },
  AssignmentDetailReport: { from: 'AllReports', enter: opensReport('Assignment Report', 'A week of temperatures') },
  LabActivityDetailReport: { from: 'AllReports', enter: opensReport('Lab Activity Report', 'Folding fractions') },
  LessonDetailReport: { from: 'AllReports', enter: opensReport('Lesson Report', 'Start Date') },
  CumulativeReport: {
    from: 'ReportsLandingPage',
    enter: steps(
      taps('Cumulative Report'),
      reaches('CumulativeReport'),
      ({ screen }) => screen.getByRole('combobox', { name: 'Year' }).selectOption({ index: 0 }),
      chooses('Assessment', 'SA2'),
    ),
  },
  CumulativeDetailReport: { from: 'CumulativeReport', enter: taps("Rohan D'Souza") },
}
