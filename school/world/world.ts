/** Everything that the school knows. Ids are texts of digits, as the platform has them. */
export interface World {
  settings: Settings
  securityQuestions: readonly string[]
  teachers: readonly Teacher[]
  classes: readonly SchoolClass[]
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
  loginName: string
  password: string
  firstName: string
  lastName: string
  hasAcceptedTerms: boolean
  /** The section that the teacher leads, "VII-A". */
  classTeacherOf?: string
}

/** A year of school. Its sections learn by the same plans. */
export interface SchoolClass {
  id: string
  name: string
  type: 'Pre-KG' | 'Pre-Primary' | 'Primary' | 'Higher Secondary'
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
  name: string
  colour: string
  chapters: readonly Chapter[]
}

export interface Chapter {
  id: string
  title: string
  /** The youngest learn by themes that run through all subjects. */
  theme?: string
  resources: readonly Resource[]
}

export interface Resource {
  id: string
  title: string
  kind: ResourceKind
}

export type ResourceKind = 'video' | 'worksheet' | 'presentation' | 'activity' | 'book'
