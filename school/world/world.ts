import type { Activity, AssignmentType } from './types/activityTypes'
import type { Assessment, Quiz } from './types/assessmentTypes'
import type { SchoolClass } from './types/classTypes'
import type { Meeting } from './types/meetingTypes'
import type { Notification } from './types/notificationTypes'
import type { Organisation, Settings } from './types/organisationTypes'
import type { ScheduleSeed } from './types/scheduleTypes'
import type { Roster } from './types/studentTypes'
import type { Teacher } from './types/teacherTypes'
import type { Test } from './types/testTypes'
import type { LearningTools } from './types/toolTypes'

/** Everything that the school knows, one line per area; the areas have their types in `types/`. Ids are texts of digits, as the platform has them. */
export interface World {
  organisation: Organisation
  settings: Settings
  securityQuestions: readonly string[]
  teachers: readonly Teacher[]
  classes: readonly SchoolClass[]
  rosters: readonly Roster[]
  activities: readonly Activity[]
  assignmentTypes: readonly AssignmentType[]
  assessments: readonly Assessment[]
  quizzes: readonly Quiz[]
  scheduleSeeds: readonly ScheduleSeed[]
  notifications: readonly Notification[]
  meetings: readonly Meeting[]
  learningTools: LearningTools
  /** Tests that belong to no chapter. */
  extraTests: readonly Test[]
}
