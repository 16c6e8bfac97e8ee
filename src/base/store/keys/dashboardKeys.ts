export interface DashboardKeys {
  // The survey that a school may hold among its teachers
  surveyScheduleUserId: string
  /** "true" once the teacher was asked to take part, until the app starts again. */
  isSurveyDisplayed: string
}
