import type { Resource } from './resourceTypes'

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
