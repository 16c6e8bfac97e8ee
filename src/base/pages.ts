/** Every page with the values that it takes along. */
export interface Pages {
  // Start, sign-in, account
  splash: NoInput
  Login: NoInput
  TermsCondition: NoInput
  PasswordChange: NoInput
  Profile: NoInput
  /** The first synchronisation. */
  DownloadPreloadedContents: NoInput
  /** Takes a class with everything in it onto the device. */
  DownloadSubjectData: NoInput
  /** Signed-in way to the modules that live on the web. */
  intermediate_page: NoInput
  /** Content that the school publishes for a standard. */
  gateway: NoInput
  // Dashboard
  DashboardNew: NoInput
  /** The older home, without the client's theme. */
  Dashboard: NoInput
  /** Work that waits for the teacher. */
  AssignedDataDetails: NoInput
  /** What a subject offers: resources, lessons, books, tests. */
  LessonandLearning: NoInput
  LearningTools: NoInput
  VirtualClassroom: NoInput
  notification: NoInput
  // Live class
  /** Where a period is taught. */
  TeachingConectResoursceSharing: NoInput
  // Tests
  AssessmentsTests: NoInput
  LeaderboardQuiz: NoInput
  // Settings and information
  /** The settings. */
  Version: NoInput
  About: NoInput
  Contact: NoInput
  /** Whose work the content is. */
  ContentDisclaimer: NoInput
  /** Where a way to a web module ends without a network. */
  NetworkError: NoInput
}

type NoInput = Record<never, string>

export type PageName = keyof Pages

/** A page's name, and what it takes along as a query. */
export type PageAddress = PageName | `${PageName}?${string}`

export function pageAddress<Name extends PageName>(name: Name, input?: Pages[Name]): PageAddress {
  const query = new URLSearchParams(input).toString()
  return query ? `${name}?${query}` : name
}
