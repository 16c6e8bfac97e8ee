/*
 * Turns nested drafts into whole classes, with ids and derived fields. The small helpers at the
 * end only collect plain drafts; schoolClass then works downwards through planFor, subjectPlan and
 * wholeChapter, and each level puts its own id in front of its children's. Positions decide the
 * ids, so a draft inserted in the middle renumbers its later siblings and everything below them.
 */
import { teachingOf } from './lessons/teaching'
import { numberedQuestions } from './questions/drafts'
import { questionsOn } from './questions/questionBank'
import type { Chapter, SchoolClass, Section, SubjectPlan, Theme } from './types/classTypes'
import type { Resource } from './types/resourceTypes'

/** An entity as written in the world's files, without its id and derived fields. */
type Draft<T> = Omit<T, 'id'>

/**
 * Only the class id is written by hand; sections, subjects, chapters and resources are numbered
 * from it.
 */
interface ClassDraft extends Omit<SchoolClass, 'sections' | 'subjects' | 'hasClassLevelBooks'> {
  hasClassLevelBooks?: boolean
  sections: readonly Draft<Section>[]
  subjects: readonly SubjectDraft[]
}

interface SubjectDraft extends Pick<SubjectPlan, 'name' | 'colour'> {
  chapters: readonly ChapterDraft[]
}

/**
 * The theme is left out by chapter() and added by theme(), so a chapter outside any theme ends
 * with an undefined themeId.
 */
interface ChapterDraft extends Pick<Chapter, 'title'> {
  theme?: Draft<Theme>
  resources: readonly Draft<Resource>[]
}

/**
 * Class 17 has the sections 17901 and 17902 and the subject plans 1701, 1702 …; 170203 is the third chapter of the
 * second plan, 17020301 its first resource. Ids are unique across all kinds, so that a mixed-up id is noticed.
 */
export const schoolClass = ({ hasClassLevelBooks = false, sections, subjects, ...about }: ClassDraft): SchoolClass => ({
  ...about,
  hasClassLevelBooks,
  sections: numbered(`${about.id}9`, sections),
  subjects: numbered(about.id, subjects).map(subject => planFor({ ...about, hasClassLevelBooks }, subject)),
})

/** Returns a class's plan for a subject. */
export const planFor = (
  { type, name, hasClassLevelBooks }: Pick<SchoolClass, 'type' | 'name' | 'hasClassLevelBooks'>,
  subject: SubjectDraft & { id: string },
) => subjectPlan(subject, usualDurations[type], hasClassLevelBooks ? [book(`${subject.name}, Class ${name}`)] : [])

/** The length of a lesson: days in a pre-primary class, periods in a higher secondary one, otherwise minutes. */
const usualDurations = { 'Pre-KG': 4, 'Pre-Primary': 30, Primary: 40, 'Higher Secondary': 4 }

/**
 * Themes are numbered before the chapters, which look up their themeId by name. In plan 3101 the
 * themes are 3101201 and 3101202, and the chapters 310101 and 310102.
 */
function subjectPlan(
  { id, name, colour, chapters }: SubjectDraft & { id: string },
  lessonDuration: number,
  books: readonly Draft<Resource>[],
): SubjectPlan {
  const themes = numbered(`${id}2`, distinctThemes(chapters))
  return {
    id,
    subjectId: `${id}100`,
    name,
    colour,
    themes,
    chapters: numbered(id, chapters).map(({ theme, ...each }) => ({
      ...wholeChapter(each, lessonDuration),
      themeId: themes.find(({ name }) => name === theme?.name)?.id,
    })),
    books: numbered(`${id}99`, books),
  }
}

/**
 * Chapters name their theme repeatedly; the Map keeps one per name, in order of first appearance.
 * If two themes share a name but differ otherwise, the later one's details are kept.
 */
const distinctThemes = (chapters: readonly ChapterDraft[]) => [
  ...new Map(chapters.flatMap(({ theme }) => (theme ? [[theme.name, theme]] : []))).values(),
]

/**
 * Resources are numbered first because teachingOf takes them with their ids. The first lesson
 * becomes the main one: chapter 170101 has 170101501, and its further lessons start at 1701015101.
 * The test keeps its other fields from teachingOf, but its questions are those that the question
 * bank gives for the title, so renaming a chapter can change its test.
 */
function wholeChapter({ id, title, resources }: Omit<ChapterDraft, 'theme'> & { id: string }, lessonDuration: number): Chapter {
  const withIds = numbered(id, resources)
  const { concepts, lessons, test, ...plans } = teachingOf(title, withIds, lessonDuration)
  const [lesson, ...further] = lessons
  return {
    id,
    title,
    concepts: numbered(`${id}3`, concepts),
    resources: withIds,
    lesson: { ...lesson, id: `${id}501` },
    furtherLessons: numbered(`${id}51`, further),
    ...plans,
    test: { ...test, id: `${id}701`, questions: numberedQuestions(`${id}701`, questionsOn(title)) },
  }
}

/**
 * Positions up to 99 fill two digits; the hundredth would make a longer id. An id already in a
 * draft is overwritten.
 */
const numbered = <T>(parent: string, drafts: readonly T[]) =>
  drafts.map((draft, index) => ({ ...draft, id: parent + String(index + 1).padStart(2, '0') }))

export const subject = (name: string, colour: string, ...chapters: readonly ChapterDraft[]): SubjectDraft => ({ name, colour, chapters })

export const chapter = (title: string, ...resources: readonly Draft<Resource>[]): ChapterDraft => ({ title, resources })

/**
 * Returns a list even for one chapter, so callers spread it into subject().
 */
export const theme = (about: Draft<Theme>, ...chapters: readonly ChapterDraft[]) => chapters.map(each => ({ ...each, theme: about }))

type ResourceOptions = Omit<Resource, 'id' | 'title' | 'kind'>

const resource =
  (kind: Resource['kind']) =>
  (title: string, options: ResourceOptions = {}) => ({ kind, title, ...options })

export const video = resource('video')
export const worksheet = resource('worksheet')
export const presentation = resource('presentation')
export const activity = resource('activity')
export const book = resource('book')
export const workbook = resource('workbook')
export const sound = resource('sound')
export const picture = resource('picture')
export const flash = resource('flash')
export const link = resource('link')
export const augmentedReality = resource('augmentedReality')
export const model = resource('model')
export const flashCard = resource('flashCard')
