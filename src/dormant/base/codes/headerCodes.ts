// Sections of the header's pop-ups
export const APPHDR_HEADER_NOTIF = 1
export const APPHDR_HEADER_ALERT = 2
export const APPHDR_HEADER_TASKS = 3

// Steps of an update, one section each
export const APPHDR_UPDATION_MODE_NOTIF = 1
export const APPHDR_UPDATION_MODE_ALERT = 2
export const APPHDR_UPDATION_MODE_TASKS = 3

// Fetch and show everything, show everything that is stored, or show one section of it
export const APPHDR_OPERATION_MODE_WSTODISPLAYAll = 1
export const APPHDR_OPERATION_MODE_DISPLAYALL = 2
export const APPHDR_OPERATION_MODE_DISPLAYSPECIFIED = 3

// Kinds of alerts
export const ALERT_COURSE_NOT_STARTED = 1
export const ALERT_TEST_NOT_TAKEN = 2
export const ALERT_PROVIDE_FEEDBACK = 3

export const NOTIFICATION_NOTREAD_TYPE = 0

// Values of a task's columns `TRead` and `SyncToCalendar`
export const TASKTODO_NOTREAD_TYPE = 0
export const TASKTODO_TREAD_TYPE = 1
export const TASKTODO_NOTADDTOCALENDAR_TYPE = 0
