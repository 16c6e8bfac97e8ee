// Months, days and hours with single letters have no leading zero; MMM is the full name of a month, NNN the short one.

/** How the platform writes and reads dates. */
export const DATE_TIME_FRMT_WEBSRVC = 'M/d/yyyy h:m:s a'

/** How the database stores dates. These strings sort chronologically. */
export const DATE_TIME_FRMT_SQLITE = 'yyyy/MM/dd HH:mm:ss'
export const DATE_FRMT_SQLITE = 'yyyy/MM/dd'

/** Start and end of the time for which content was open. */
export const DATE_TIME_FRMT_CONTENT_USAGE = 'yyyy-MM-dd HH:mm:ss'

export const DATE_MM_DD_YYYY = 'MM/dd/yyyy'
export const DATE_TIME_FRMT_DISPLAY = 'dd/MM/yyyy hh:mm:ss a'
export const DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM = 'dd/MM/yyyy hh:mm a'
export const DATE_TIME_FRMT_DISPLAY_12HOURS_DISPLAY = 'dd NNN yyyy hh:mm:ss a'

// Not used by the app.
export const DATE_FRMT_DISPLAY = 'dd/MM/yyyy'
export const DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS = 'dd MMM yyyy,hh:mm a'
export const DATE_FRMT_TIMEPCK = 'hh:mm a'
