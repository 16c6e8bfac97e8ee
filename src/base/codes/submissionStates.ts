// A student's assignment or lab activity
export const SUBMITTED_AND_MARKED = 1
export const SUBMITTED_AND_NOT_MARKED = 2
export const SUBMITTED_AND_REJECTED = 3
export const NOT_SUBMITTED = 4

// A student's test
export const TEST_NOT_SUBMITTED = 0
export const TEST_STARTED_NOT_SUBMITTED = 1
export const TEST_SUBMITTED = 2

// Marks and evaluations entered on this device: whether the platform has them
export const NOT_UPLOADED = '0'
export const UPLOADED = '1'

// A quiz in class
export const TEST_NOT_STARTED = 'not started'
export const TEST_COMPLETED = 'completed'
export const QUIZ_ATTEMPTED = 1
export const PASSEDSTUDENTS = 'P'
export const FAILEDSTUDENTS = 'F'
export const NOTATTEMPTEDSTUDENTS = 'NA'

// Where the review of a test takes its data from
export const ONLINE_TEST_REVIEW = 'online'
export const DOWNLOADED_TEST_REVIEW = 'downloaded'
