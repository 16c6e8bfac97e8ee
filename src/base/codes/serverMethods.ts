/** The method for most requests; the request document names the operation. */
export const DASHBOARD_DATA_WEB_SERVICE_METHOD = 'GetData'
export const WEB_SERVICE_METHOD = 'GetData'

/** Deletes a served zip file once the app has it. */
export const DELETE_WEB_SERVICE_METHOD = 'DeleteFiles'
export const TEST_REVERSESYNC_WEB_SERVICE_METHOD = 'UploadTestXML'
export const PUSH_NOTIFICATION_REGISTER_WEB_SERVICE_METHOD = 'SaveTokenDetails'
/** Not used by the app. */
export const PREPACKAGE_DATA_WEB_SERVICE_LESSONPLAN_METHOD = 'getPrePackagedLessonPlanMetadatas'
export const WEB_SERVICE_LESSONPLAN_METHOD = 'getLessonPlanMetadatas'
export const WEB_SERVICE_CALLER_NEW_GET_SERVER_TIME = 'GetServerDateTime'

/** The caller reads the time from the reply's `Date` header, not from its body. */
export const WEB_SERVICE_CALLER_GET_SERVER_TIME = 'GET_SERVER_TIME'
