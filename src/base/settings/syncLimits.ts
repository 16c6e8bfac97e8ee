/** After so many days without a synchronisation the teacher is asked for one. */
export const MAXIMUM_APP_IDLE_TIME_WITHOUT_SYNC_TO_SERVER_IN_DAYS = 15

/** After so many days one starts in the background. */
export const SYNC_TO_SERVER_FREQUENCY_IN_DAYS = 2
