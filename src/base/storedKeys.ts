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

  // The signed-in teacher, written by the sign-in
  UserID: string
  UserName: string
  FirstName: string
  WebUserID: string
  organizationId: string
  schoolcode: string
  bookid: string

  // Where the teacher is and came from
  /** Page that a step of the start-up or of a hand-off leads back to. */
  redirectTo: string
  /** "true" while a resource opens that came from a scanned code. */
  isFromScanned: string
  /** Page to return to from a detail, assign or report page. */
  previousPageName: string
  CurrPage: string
  PrevPage: string
  /** What the hand-off page opens; "nuxPage" is the external teacher web app. */
  FromPage: string
  /** Class of the selected class section. */
  ClassId: string
  ClassSectionName: string
  TopicID: string
  classCode: string
  subjectCode: string
  topicCode: string
}
