/** Every page, with the type of its input (passed in the query string). */
export interface Pages {
  // Start, sign-in, account
  splash: NoInput
  Login: NoInput
  TermsCondition: NoInput
  PasswordChange: NoInput
  Profile: NoInput
  /** The page `Profile` under another name. Not used by the app. */
  Resources: NoInput
  /** The first synchronisation. */
  DownloadPreloadedContents: NoInput
  /** Downloads a class with all its content. */
  DownloadSubjectData: NoInput
  /** Hands the signed-in teacher over to the web modules. */
  intermediate_page: NoInput
  /** Content that the school publishes for a standard. Not used by the app. */
  gateway: NoInput
  // Dashboard
  DashboardNew: NoInput
  /** The older dashboard, used without the client theme. */
  Dashboard: NoInput
  /** The page `Dashboard` under an earlier name. Not used by the app. */
  profile1: NoInput
  /** The timetable, by day and month. */
  ScheduleDay: NoInput
  /** Assigned work that needs the teacher's attention. */
  AssignedDataDetails: NoInput
  /** What a subject offers: resources, lessons, books, tests. */
  LessonandLearning: NoInput
  LearningResourcedata: NoInput
  LessonPlans: NoInput
  ChapterPlan: NoInput
  /** A lesson, run stage by stage. */
  LessonPreview: NoInput
  Tests: NoInput
  LearningTools: NoInput
  /** The assignments of a subject, to preview or assign. Not used by the app. */
  Activities: NoInput
  PreviewAssignment: NoInput
  /** The online meetings of a day. */
  VirtualClassroom: NoInput
  notification: NoInput
  notificationDetails: NoInput
  // Books
  MyBooksData: NoInput
  /** Plays a packaged book; `url` is the device path of its start file. */
  ScoPlayerLoader: { url?: string; userID?: string; scheduleUserID?: string; assetID?: string }
  // Live class
  /** The live lesson of a period. */
  TeachingConectResoursceSharing: { view?: 'attendance' | 'studentReport' }
  /** Pauses the students' devices during a live class. */
  EyesOnTeacher: NoInput
  // Tests
  AssessmentsTests: NoInput
  LeaderboardQuiz: NoInput
  /** A test's instructions, shown before its preview. */
  instruction: NoInput
  /** The player in which a teacher tries out a test. */
  PreviewTest: NoInput
  /** The older list of chapters and their assets, from which tests are previewed too. */
  TopicCurriculumPrompt: NoInput
  /** The ranking of one quiz. */
  LeaderboardQuizReport: NoInput
  /** Marks of a formative or summative assessment, by student. */
  EvaluateStudents: NoInput
  /** One student's marks in such an assessment, question by question. */
  FASAQuestionWise: NoInput
  /** Uploads the answer sheets of such an assessment. */
  FASAUploadStudentDetails: NoInput
  // The students of a schedule, and their marking
  ManageTestScheduleUser: NoInput
  /** The students of a test, with charts. */
  TestDetailReport: NoInput
  /** One student's attempts at a practice test. */
  PractiseTestAttemptsDetailPage: NoInput
  ManageLearningResourceScheduleUser: NoInput
  ManageAssignScheduleUser: NoInput
  ManageLabActScheduleUser: NoInput
  AssignmentDetailReport: NoInput
  LabActivityDetailReport: NoInput
  /** Who has read a scheduled lesson. */
  LessonDetailReport: NoInput
  /** One student's assignment, with marks, remarks and rejection. */
  AssignmentEvaluation: NoInput
  /** One student's lab activity, with marks and remarks. */
  ReviewLabActivity: NoInput
  /** One student's levels on the rubrics of either. */
  Rubrics: NoInput
  /** One student's test, question by question. */
  Review: NoInput
  /** All written answers of one student's test on one page. Not used by the app. */
  EssayTypeEvaluation: NoInput
  /** Marks of an observation. */
  OfflineActivityEvaluation: NoInput
  // Assigning
  AssignActivity: NoInput
  /** The files of a lesson package, to look at before assigning it. */
  PreviewLesson: NoInput
  /** Publishes the reports of a placement test. */
  PublishPT: NoInput
  /** The older page that assigns one asset to students. */
  Adduser: NoInput
  /** The schedules of one asset. */
  ManageTest: NoInput
  /** Changes the students of a test schedule. */
  ManageAddUser: NoInput
  PreviewLabActivity: NoInput
  // Class reports
  /** The choice of a class section, a subject and a kind of report. */
  ReportsLandingPage: NoInput
  /** A subject's schedules of one kind. */
  AllReports: NoInput
  /** The totals and ranks of a class section in one assessment. */
  CumulativeReport: NoInput
  /** One student's result in that assessment, by subject. */
  CumulativeDetailReport: NoInput
  // Settings and information
  /** The settings. */
  Version: NoInput
  About: NoInput
  Contact: NoInput
  /** Copyright notice for the content. */
  ContentDisclaimer: NoInput
  /** Shown when a web module is opened offline. Not used by the app. */
  NetworkError: NoInput
}

type NoInput = Record<never, string>

export type PageName = keyof Pages

/** A page name, optionally followed by its input as a query string. */
export type PageAddress = PageName | `${PageName}?${string}`

export function pageAddress<Name extends PageName>(name: Name, input?: Pages[Name]): PageAddress {
  const query = new URLSearchParams(input).toString()
  return query ? `${name}?${query}` : name
}
