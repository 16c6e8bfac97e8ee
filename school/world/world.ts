/** Everything that the school knows. Ids are texts of digits, as the platform has them. */
export interface World {
  organisation: Organisation
  settings: Settings
  securityQuestions: readonly string[]
  teachers: readonly Teacher[]
  classes: readonly SchoolClass[]
  learningTools: LearningTools
}

export interface Organisation {
  id: string
  code: string
  name: string
  /** First and last day of the academic year, as the platform writes dates: 6/1/2026 12:00:00 AM. */
  academicYear: { start: string; end: string }
  /** Where teachers find support. */
  contact: { address: string; email: string; phone: string }
}

/** What the platform tells the app about itself. */
export interface Settings {
  areTermsRequired: boolean
  termsAddress: string
  appVersion: string
  /** The newest published version; an older app offers to update itself. */
  appVersionCodes: { android: string; ios: string }
  isUpdateMandatory: boolean
  isPasswordChangeRequired: boolean
  arePreloadedResourcesUsed: boolean
  isUsageTracked: boolean
}

export interface Teacher {
  id: string
  /** Id at the school's web portal. */
  webId: string
  loginName: string
  password: string
  firstName: string
  lastName: string
  mobile: string
  email: string
  address: string
  /** Chosen with the first change of the password. */
  security?: { question: string; answer: string }
  hasAcceptedTerms: boolean
  /** Sent to the teacher who has forgotten the password. */
  oneTimeCode?: { code: string; expiresAt: number }
  /** The teacher has shown another way than by the password who it is, and may set a new one. */
  mayResetPassword?: boolean
  isDeactivated?: boolean
  /** With it, a partner app vouches for the teacher. */
  partnerToken?: string
  /** A partner app has done so: the school answers for this teacher without a password. */
  isVouchedFor?: boolean
  /** The sections that the teacher teaches, such as "VII-A". */
  sections: readonly string[]
  /** Sections of earlier days. The app keeps them, but shows them nowhere. */
  formerSections?: readonly string[]
  /** The section that the teacher leads. */
  classTeacherOf?: string
  /** How often the platform has given the teacher other classes, and what the last time was. */
  moves: { count: number; last?: 'promoted' | 'demoted' }
  /** Left out where the platform has never counted. */
  notifications?: { total: number; unread: number }
  survey?: { scheduleUserId: string; isOpen: boolean }
}

/** A year of school. Its sections learn by the same plans. */
export interface SchoolClass {
  id: string
  name: string
  type: 'Pre-KG' | 'Pre-Primary' | 'Primary' | 'Higher Secondary'
  /** Its subjects have books for the whole year, next to those of the chapters. */
  hasClassLevelBooks: boolean
  sections: readonly Section[]
  subjects: readonly SubjectPlan[]
}

export interface Section {
  id: string
  /** "A" */
  name: string
  /** A new section may still wait for its subjects. */
  hasSubjects: boolean
}

/** What a class learns in a subject within a year. */
export interface SubjectPlan {
  id: string
  /** Id of the subject itself. Nearly everything hangs on the id of the plan instead. */
  subjectId: string
  name: string
  colour: string
  themes: readonly Theme[]
  chapters: readonly Chapter[]
  /** Books for the whole year. */
  books: readonly Resource[]
}

/** The youngest learn by themes that run through all subjects. */
export interface Theme {
  id: string
  name: string
  hindiName: string
}

export interface Chapter {
  id: string
  title: string
  themeId?: string
  concepts: readonly Concept[]
  resources: readonly Resource[]
  lesson: Lesson
  /** How the chapter may be spread over the timetable. */
  days: readonly Day[]
  test: Test
}

/** A part of a chapter. */
export interface Concept {
  id: string
  title: string
}

export interface Resource {
  id: string
  title: string
  kind: ResourceKind
}

export type ResourceKind = 'video' | 'worksheet' | 'presentation' | 'activity' | 'book'

/** How a teacher may teach a chapter. */
export interface Lesson {
  id: string
  title: string
  hours: number
  stages: readonly Stage[]
  skills: readonly string[]
  outcomes: readonly string[]
}

export interface Stage {
  /** "E0012": the platform's code for this kind of stage. */
  code: string
  minutes: number
  setting: 'Whole class' | 'Group' | 'Individual'
  questions: readonly string[]
  description: string
  resources: readonly Resource[]
}

export interface Day {
  description: string
  material: string
  homework: readonly { name: string; link: string }[]
}

export interface Test {
  id: string
  title: string
  minutes: number
}

export interface LearningTools {
  atlas: readonly Tool[]
  dictionary: readonly Tool[]
  toolbox: readonly { id: string; name: string; tools: readonly Tool[] }[]
}

export interface Tool {
  id: string
  name: string
  description: string
  path: string
}
