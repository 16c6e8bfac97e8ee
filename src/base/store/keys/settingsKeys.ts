export interface SettingsKeys {
  // Deployment settings, rewritten by every page (configuration.ts)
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

  // The platform's application settings. Flags are "1" and "0".
  isTermsAndConditionsAcceptRequired: string
  /** The newest published version of each platform; a JSON text. */
  avialableMobileAppVersionCode: string
  isMobileAppUpdateMandatory: string
  isFirstTimePasswordChangeRequired: string
  /** Whether standard resources come from the preloaded content repository. */
  isPreLoadedAssetsRequired: string
  isApplicationUsageTrackingRequired: string
  /** Address of the terms. */
  termsAndConditionsText: string
}
