// Where a content item stands on its way to the device or back. The tables keep these numbers; 3 was never one of them.
export const META_DATA_PACKAGE_NOT_DOWNLOADED = 0
export const META_DATA_PACKAGE_DOWNLOADED = 1
export const META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS = 2
export const META_DATA_PACKAGE_OFFLINE_SUBMITTED = 4
export const META_DATA_PACKAGE_UPLOADED_SUCCESS = 5
export const META_DATA_PACKAGE_UPLOADED_FAILURE = 6
export const META_DATA_PACKAGE_UPLOAD_IN_PROGRESS = 7

/** No state of an item: asks its row in a list to show the size anew. */
export const UPDATE_FILE_SIZE_IN_UI = 'updateSizeInUI'

/** Asks the device to store the downloaded resource in the database by itself. */
export const INSERT_TO_DB_IN_NATIVE = 1
export const DOWNLOAD_ACTIVITY_TYPE_LESSON_RESOURCES = 1
