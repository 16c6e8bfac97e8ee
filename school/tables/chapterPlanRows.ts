import { bullets } from '../world/lessons/lessonDrafts'
import type { Chapter } from '../world/types/classTypes'
import type { ChapterPlan } from '../world/types/lessonTypes'
import type { Place } from './place'
import type { Table } from './table'

const ENGLISH_HINDI = 'en-hi'

/** Returns the tables of a subject's chapter plans. */
export function chapterPlanTables(place: Place): Table[] {
  const { chapters } = place.plan
  const scope = { TopicId: chapters.map(({ id }) => id) }
  const inHindi = chapters.flatMap(chapter =>
    chapter.hindiPlan ? [{ ...generalRow(place, chapter, chapter.hindiPlan), languageCode: ENGLISH_HINDI }] : [],
  )
  const days = chapters.flatMap(chapter => [
    ...dayRows(place, chapter, chapter.plan, ''),
    ...(chapter.hindiPlan ? dayRows(place, chapter, chapter.hindiPlan, ENGLISH_HINDI) : []),
  ])
  return [
    { name: 'ChapterPlanGeneralInfo', key: ['TopicId'], rows: chapters.map(chapter => generalRow(place, chapter, chapter.plan)) },
    { name: 'LanguageSupportChapterPlanGeneralInfo', scope, rows: inHindi },
    { name: 'TaskDetails', scope, rows: days },
  ]
}

const generalRow = ({ userId, schoolClass, plan }: Place, { id, title, concepts }: Chapter, { objectives, outcomes }: ChapterPlan) => ({
  UserId: userId,
  TopicId: id,
  Class: schoolClass.name,
  SubjectName: plan.name,
  Topics: title,
  Concepts: bullets(...concepts.map(concept => concept.title)),
  GeneralObjectives: objectives.length ? bullets(...objectives) : ' ',
  LearningOutComes: outcomes.map(outcome => `• ${outcome}`).join(' '),
  isPreloaded: 1,
  CreatedBy: 'standard',
})

const dayRows = ({ userId, schoolClass, plan }: Place, chapter: Chapter, { days }: ChapterPlan, languageCode: string) =>
  days.map(({ title, periods, description, material, homework }, index) => ({
    UserId: userId,
    SubjectId: plan.id,
    TopicId: chapter.id,
    TopicName: chapter.title,
    Day: schoolClass.type === 'Higher Secondary' ? title : String(index + 1),
    Description: description,
    ResourcesRequired: material,
    HomeWork: JSON.stringify(homework.map(({ name, link }) => ({ HomeworkName: name, Url: link }))),
    PeriodName: String(periods),
    languageCode,
    isPreloaded: 1,
    CreatedBy: 'standard',
  }))
