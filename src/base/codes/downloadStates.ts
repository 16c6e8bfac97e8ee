// Download and upload states of a content item, as stored in the tables. 3 is unused.
export const META_DATA_PACKAGE_NOT_DOWNLOADED = 0
export const META_DATA_PACKAGE_DOWNLOADED = 1
export const META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS = 2
/** Not used by the app. */
export const META_DATA_PACKAGE_OFFLINE_SUBMITTED = 4
/** Not used by the app. */
export const META_DATA_PACKAGE_UPLOADED_SUCCESS = 5
export const META_DATA_PACKAGE_UPLOADED_FAILURE = 6
export const META_DATA_PACKAGE_UPLOAD_IN_PROGRESS = 7

/** Not a state: tells the item's list row to refresh its file size. Not used by the app. */
export const UPDATE_FILE_SIZE_IN_UI = 'updateSizeInUI'

/** Tells the device to record the downloaded resource in the database itself. */
export const INSERT_TO_DB_IN_NATIVE = 1
/** Tells the device to store the own, shared or pre-packaged lesson plans or tests that a reply lists. */
export const STORE_CONTENT_SET_IN_NATIVE = 2
/** Tells the device to keep the files of the lesson that the key names, in place of those of the lesson previewed before. */
export const UNPACK_AS_LESSON_PREVIEW = 3
/** The same for the resources of a period, in a folder named after the request key. */
export const UNPACK_AS_PERIOD_RESOURCES = 4
/** Not used by the app. */
export const DOWNLOAD_ACTIVITY_TYPE_LESSON_RESOURCES = 1
