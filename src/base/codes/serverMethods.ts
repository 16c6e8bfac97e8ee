/** Carries most requests: what is wanted stands in the request document. */
export const DASHBOARD_DATA_WEB_SERVICE_METHOD = 'GetData'
export const WEB_SERVICE_METHOD = 'GetData'

/** Deletes a served zip file once the app has it. */
export const DELETE_WEB_SERVICE_METHOD = 'DeleteFiles'
export const TEST_REVERSESYNC_WEB_SERVICE_METHOD = 'UploadTestXML'
export const PUSH_NOTIFICATION_REGISTER_WEB_SERVICE_METHOD = 'SaveTokenDetails'
export const PREPACKAGE_DATA_WEB_SERVICE_LESSONPLAN_METHOD = 'getPrePackagedLessonPlanMetadatas'
export const WEB_SERVICE_LESSONPLAN_METHOD = 'getLessonPlanMetadatas'
export const WEB_SERVICE_CALLER_NEW_GET_SERVER_TIME = 'GetServerDateTime'

/** Answered with the time that the transport read from the server, not with a document. */
export const WEB_SERVICE_CALLER_GET_SERVER_TIME = 'GET_SERVER_TIME'

// Screens that name themselves in a request, so that the reply finds its way back to them.
export const WEB_SERVICE_CALLER_LOGIN = 'login'
export const WEB_SERVICE_CALLER_DASHBOARD = 'dashboard'
export const WEB_SERVICE_CALLER_TIMETABLE = 'timetable'
export const WEB_SERVICE_CALLER_SUBJECTPAGE_METADATA = 'subjectmetatdata'
export const WEB_SERVICE_CALLER_SUBJECTPAGE_CONTENT = 'subjectContent'
export const WEB_SERVICE_CALLER_MANAGEFILES = 'managefiles'
export const WEB_SERVICE_CALLER_NOTIFICATION = 'notification'
export const WEB_SERVICE_CALLER_COURSE_CATALOG = 'coursecatalog'
export const WEB_SERVICE_CALLER_TASKTODO = 'tasktodo'
export const WEB_SERVICE_CALLER_ALERT = 'alerts'
export const WEB_SERVICE_CALLER_APPHEADER = 'appheader'
export const WEB_SERVICE_CALLER_COURSEBROWSING_BOOKMARK = 'coursebrowsing_bookmark'
export const WEB_SERVICE_CALLER_COURSEBROWSING_RESOURCE = 'coursebrowsing_resource'
export const WEB_SERVICE_CALLER_COURSEPLAYER_PACKAGE = 'courseplayer_package'
export const WEB_SERVICE_CALLER_TESTPLAYER_PACKAGE = 'testplayer_package'
export const WEB_SERVICE_CALLER_SHARERESOURCE = 'shareresource'
