// Kinds in the content lists of a subject and in its downloads. Not used by the app.
export const TEST_ACTIVITY = 'Test'
export const ASSINGMENT_ACTIVITY = 'Assignment'
export const LAB_ACTIVITY = 'LabActivity'
export const LEARNING_RES = 'LearningRes'

// Kinds in tasks and notifications. Not used by the app.
export const TASKTODO_TEST_TYPE = 'Test'
export const TASKTODO_LESSON_TYPE = 'Package'
export const TASKTODO_ASSIGNMENT_TYPE = 'Assignment'
export const TASKTODO_ACTIVITY_TYPE = 'LabActivities'

// Kinds among the resources of a lesson plan
export const DIGITAL_TEST = 'Test'
export const DIGITAL_TEST_ASSET = 'StandardTest'
export const DIGITAL_HOMEWORK = 'Home Work'
export const DIGITAL_OFFLINE_ASSIGNMENT = 'Offline Assignment'
export const DIGITAL_ONLINE_ASSIGNMENT = 'Online Assignment'
export const DIGITAL_WORK_SHEET = 'Work Sheet'
export const DIGITAL_FIELD_WORK = 'Field Work'
export const DIGITAL_PROJECT_WORK = 'Project Work'
export const DIGITAL_CLASS_WORK = 'Class Work'
export const DIGITAL_LEARNING_PLAN = 'Learning Plan'
export const DIGITAL_NEWS_MAKER = 'News Maker'
export const DIGITAL_LAB_ACTIVITY = 'TemplateBased'
export const DIGITAL_OFFLINE_ACTIVITY = 'Offline Activity'
/** Every resource that is none of the above. */
export const DIGITAL_ASSETS = 'Digital Assets'

/** Registered courses. Not used by the app. */
export const REGISTERED_COURSE_TYPE = 2
