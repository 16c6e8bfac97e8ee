/** Folder on the device for everything downloaded: zips and what was in them. */
export const DOWNLOAD_PATH = '.QuilnRepository/.Downloads/'

/** Holds the content that the school publishes. */
export const CONTENT_FOLDER = 'BriselVelmonta'
/** Holds the downloads and the three folders below. */
export const APP_FOLDER = '.QuilnRepository'
/** Resources of the school or the teacher that were downloaded one by one. */
export const RESOURCES_FOLDER = '.Resources'
/** Resources that colleagues share. */
export const SHARED_FOLDER = '.Shared'
/** Unpacked replies, students' work among them. */
export const EXTRACTED = '.Extracted'

export const FILE_SEPARATOR = '/'

/** The path of a resource is kept from this folder on; what the server puts before it means nothing here. */
export const folderNameforZORV = 'Class'

// What a repository of preloaded content must hold to be one
export const PREPACKAGE_FRAMEWORK = 'framework'
export const PREPACKAGE_SHELL = 'shell'
export const PREPACKAGE_APP_INITIALIZER = 'app-initializer.js'
export const PREPACKAGE_ACTIVITIES_COMMON = 'activitiesCommon'
export const PREPACKAGE_SUPPORTING_FILES = 'SupportingFiles'
