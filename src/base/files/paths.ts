/** Device folder for downloads. */
export const DOWNLOAD_PATH = '.QuilnRepository/.Downloads/'

/** The root of all device paths on iOS. */
export const DOCUMENTS_FOLDER = '/storage/Documents/'

/** Holds the content that the school publishes. */
export const CONTENT_FOLDER = 'BriselVelmonta'
/** Holds the downloads and the three folders below. */
export const APP_FOLDER = '.QuilnRepository'
/** Resources of the school or the teacher that were downloaded one by one. */
export const RESOURCES_FOLDER = '.Resources'
/** Lies in that folder, and holds one folder for each period that was opened. */
export const PERIODS_FOLDER = '.Periods'
/** Resources that colleagues share. */
export const SHARED_FOLDER = '.Shared'
/** Unpacked replies, students' work among them. */
export const EXTRACTED = '.Extracted'

/** Not used by the app. */
export const FILE_SEPARATOR = '/'

/** Resource paths are stored from this folder on; the server's prefix before it is dropped. */
export const folderNameforZORV = 'Class'

// Entries that a repository of preloaded content must contain
export const PREPACKAGE_FRAMEWORK = 'framework'
export const PREPACKAGE_SHELL = 'shell'
export const PREPACKAGE_APP_INITIALIZER = 'app-initializer.js'
export const PREPACKAGE_ACTIVITIES_COMMON = 'activitiesCommon'
export const PREPACKAGE_SUPPORTING_FILES = 'SupportingFiles'

/** The scripts and styles that packaged web pages share. */
export const SUPPORTING_ENTRIES = [
  PREPACKAGE_FRAMEWORK,
  PREPACKAGE_APP_INITIALIZER,
  PREPACKAGE_SHELL,
  PREPACKAGE_ACTIVITIES_COMMON,
  PREPACKAGE_SUPPORTING_FILES,
]
