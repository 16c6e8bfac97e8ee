import type { Resource } from './resourceTypes'

/** How a teacher may teach a chapter. Texts that are called markup are HTML. */
export interface Lesson {
  id: string
  title: string
  /** Minutes; days in a pre-primary class, periods in a higher secondary one. */
  duration: number
  /** Markup. */
  prerequisites: string
  stages: readonly Stage[]
  /** The resources of a plan without stages. */
  resources?: readonly Resource[]
  skills: readonly string[]
  outcomes: readonly string[]
  /** A draft is not sent to the app; a deleted plan is sent marked as deleted. */
  status?: 'draft' | 'deleted'
}

export interface Stage {
  /** "E0012": the platform's code for this kind of stage. */
  code: string
  /** Left out for a blank stage. */
  minutes?: number
  setting?: 'Whole class' | 'Group' | 'Individual'
  questions: readonly string[]
  /** These three are markup. */
  description: string
  commonErrors?: string
  teachingTip?: string
  resources: readonly Resource[]
  /** Listed after the resources. */
  items?: readonly StageItem[]
}

/** What a stage lists besides the chapter's resources. */
export type StageItem =
  | { kind: 'test' }
  /** An activity of the subject, by its title. */
  | { kind: 'activity'; title: string }
  /** Something to bring along, which has no file. */
  | { kind: 'material'; title: string }
  | { kind: 'deletedResource'; title: string }
  /** Of a type that the app does not know. */
  | { kind: 'survey'; title: string }

/** How a chapter may be spread over the timetable. */
export interface ChapterPlan {
  objectives: readonly string[]
  outcomes: readonly string[]
  days: readonly Day[]
}

export interface Day {
  /** Higher secondary classes name their days, and count their periods. */
  title: string
  periods: number
  /** Markup. */
  description: string
  material: string
  homework: readonly { name: string; link?: string }[]
}
