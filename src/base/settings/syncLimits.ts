/** After this many days without a synchronisation, the teacher is required to run one. */
export const MAXIMUM_APP_IDLE_TIME_WITHOUT_SYNC_TO_SERVER_IN_DAYS = 15

/** After this many days, a synchronisation starts in the background. */
export const SYNC_TO_SERVER_FREQUENCY_IN_DAYS = 2
