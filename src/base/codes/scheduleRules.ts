// Whether students may still be added to a running schedule or taken out of it. There is no 2.
export const CAN_ADD_REMOVE = 0
export const CAN_ADD_CANNOT_REMOVE = 1
export const CANNOT_ADD_NOR_REMOVE = 3

// Whether a schedule may be withdrawn
export const CAN_UNASSIGN = 0
export const CANNOT_UNASSIGN = 1

/** The dashboard lists schedules from this many days back. */
export const dashboardLimitSize = 10

/** The `TTDRetrieveDate` of all stored work. It is a placeholder, not the time of the download. */
export const FIXED_RETRIEVE_DATE = '2013/01/11 11:55:45'
