import type { PageAddress, PageName } from './pages'

/** Every key of the store, with its meaning, in the group of those who write it. All values are texts. */
export interface StoredKeys {
  // Settings of the deployment, written anew by every page (configuration.ts)
  isLiveClassRequired: 'true' | 'false'
  isLabactivityRequired: 'true' | 'false'
  /** Host of the classroom socket, and of the web reports and surveys. */
  socket_server_ip: string
  /** The host, trimmed and in lower case, as the sign-in compares it. */
  ServerURL: string
  /** The bare host. The constant of the same name is the full address. */
  SERVICE_URL: string
  FTPServerName: string
  FTPusername: string
  FTPFolder: string
  REPOSITORY_VD: string
  /** Size in bytes of the lesson-image package; a settings reply may correct it for the current page. */
  lessonPlanZipSize: string
  HELP_PATH: string
  PrePackagedContentRepository: string
  APP_UPDATE_URL: string
  SERVER_CONTENT_REPOSITORY: string
  SERVER_CONTENT_SUPPORTINGFILES: string
  SERVER_CONTENT_TEST_MEDIAFILES: string
  SERVER_CONTENT_LESSONPLAN_MEDIAFILES: string
  MOBILE_REPORTS_VD: string
  NUX_URL: string
  PUSH_NOTIFICATION_MANIFEST_SERVICE_URL: string

  // The frame
  /** "true" once every table and every later change of the schema is in place. */
  isTablesCreated: string
  socketConnectionStatus: string
  /** "1" while a usage record is open. */
  trackingStatus: string
  /** When the app last went out of sight. */
  leftAppAt: string
  /** The modules whose use is recorded, by the key of their page; a JSON text. */
  modulesObj: string

  // The start of the app
  /** Version whose upgrade steps have run on this installation. Absent is not 0: nothing is known of it. */
  localAppVersionCode: string
  /** Code of the resource that the app was opened for, until it is shown. */
  uniqueCode: string
  /** On iOS, the folder that stands before the paths of files. */
  appDirectoryName: string
  /** "true" while a class is being downloaded. */
  isClassDownloading: string
  /** "true" while the first sign-in goes on: later pages greet another way. */
  isFirstTimeLogIn: string
  /** "1" when a partner app has signed the teacher in, who then has no password here. */
  isERPLogin: string

  // What the platform asks of the app. Flags are "1" and "0".
  isTermsAndConditionsAcceptRequired: string
  /** The newest published version of each platform; a JSON text. */
  avialableMobileAppVersionCode: string
  isMobileAppUpdateMandatory: string
  isFirstTimePasswordChangeRequired: string
  /** Standard resources come from the content that the school offers to everybody. */
  isPreLoadedAssetsRequired: string
  isApplicationUsageTrackingRequired: string
  /** Address of the terms. */
  termsAndConditionsText: string

  // Header and menu
  /** Unread notifications as the badges show them, with a leading zero. */
  notificationCount: string
  /** Small copies of the photo and the organisation's logo, by the paths of their files; a JSON text. */
  headerPictures: string
  /** Page to return to from the profile. */
  profilePreviousPage: PageAddress
  // The selection that the assessments open with. The subject "0" stands for placement tests.
  selectedClassId: string
  selectedAcademicYearId: string
  selectedAssessmentText: string
  selectedSubjectId: string

  // The signed-in teacher, written by the sign-in. All of it stays after a logout, but the two credentials.
  UserID: string
  /** As the teacher typed it. */
  loginName: string
  /** Encrypted, as in the database. */
  Password: string
  /** The login name as the platform has it. */
  UserName: string
  UserFullName: string
  FirstName: string
  LastName: string
  Email: string
  mobilenum: string
  address: string
  SecurityQuestion: string
  /** The teacher's id in the web modules. */
  WebUserID: string
  userImagePath: string
  organizationId: string
  organizationLogoPath: string
  schoolcode: string
  Schoolcode: string
  classname: string
  academicStartDate: string
  academicEndDate: string
  /** "false" when the first sign-in asks for a security question only. */
  allowPasswordChange: string
  isFirstTimePasswordUpdated: string
  isTermsAndConditionsAccepted: string
  /** "1" once the device knows for whom its services work. */
  storedValues: string
  bookid: string

  // Where the teacher is and came from
  /** Page that a step of the start-up or of a hand-off leads back to. */
  redirectTo: PageName
  /** "true" while a resource opens that came from a scanned code. */
  isFromScanned: string
  /** Page that opened the password page or the profile. */
  BackPage: PageName
  /** "true" when the password page is to help with a forgotten password. */
  isForgotPasswordClicked: string
  /** Page to return to from a detail, assign or report page. */
  previousPageName: PageName
  /** What the hand-off page opens; "nuxPage" is the external teacher web app. */
  FromPage: string
  /** "Ebook" when the web reports are to open on one book. */
  isFromPage: string
  // That book and its subject
  assetId: string
  subjectIdForReport: string
  /** Class of the selected class section. */
  ClassId: string
  ClassSectionName: string
  TopicID: string
  classCode: string
  subjectCode: string
  topicCode: string

  // The set-up of a class, while `isClassDownloading`
  /** Class whose set-up begins by itself when its page opens. */
  ClassIdToDownload: string
  /** The class that is being set up. The selected one is `ClassId`. */
  classId: string

  // The class and what is taught in it, chosen on the dashboard
  /** The class section that the dashboard shows. */
  ClassSectionId: string
  /** The class section of a selector; work that the teacher manages may be that of another one. */
  ClassSectionIdDropDown: string
  /** "VII"; its section stands in `ClassSectionName`. */
  ClassName: string
  /** "1" when the class has books of its own, next to those of its subjects. */
  isClassLevelBooksEnabled: string
  /** "Pre-KG", "Higher Secondary" or another level of school. */
  classType: string
  /** Plan of the subject: what the class learns in it within a year. The subject's own id is `classSubjectId`. */
  subjectId: string
  planClassId: string
  classSubjectId: string
  SubjectName: string
  /** The youngest learn by themes that run through all subjects. As the database has it, since lists ask for it there. */
  ThemeName: string
  /** The subject of a selector. */
  subjectIdDropDown: string
  /** Which kind of assigned work to list. */
  ActivityClicked: string

  // The live class
  /** The device's own id at the classroom socket. */
  clientId: string
  /** Which step the next answer about the students who are online goes on with. */
  CheckOnlineUsers: string

  // The survey that a school may hold among its teachers
  surveyScheduleUserId: string
  /** "true" once the teacher was asked to take part, until the app starts again. */
  isSurveyDisplayed: string
  /** Page to return to from a web module. */
  currentPage: PageAddress
}
