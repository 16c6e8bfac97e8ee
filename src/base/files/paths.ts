/** Folder on the device for everything downloaded: zips and what was in them. */
export const DOWNLOAD_PATH = '.QuilnRepository/.Downloads/'

/** Folder beside the downloads into which replies are unpacked. What students handed in is among it. */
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
