import type { ChapterPlan, Lesson } from './lessonTypes'
import type { Resource } from './resourceTypes'
import type { Test } from './testTypes'

/** A year of school. Its sections share the same plans. */
export interface SchoolClass {
  id: string
  name: string
  type: 'Pre-KG' | 'Pre-Primary' | 'Primary' | 'Higher Secondary'
  /** Its subjects have books for the whole year, next to those of the chapters. */
  hasClassLevelBooks: boolean
  sections: readonly Section[]
  subjects: readonly SubjectPlan[]
  /** Ids of the plans of earlier years. The platform still lists them, as given up, but no longer has their content. */
  formerPlanIds?: readonly string[]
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
  /** Id of the subject itself. Nearly everything references the plan's id instead. */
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
  /** Its first lesson, which schedules and teachers' own plans build on. */
  lesson: Lesson
  furtherLessons: readonly Lesson[]
  plan: ChapterPlan
  /** The plan in English and Hindi. */
  hindiPlan?: ChapterPlan
  test: Test
}

/** A part of a chapter. */
export interface Concept {
  id: string
  title: string
}
