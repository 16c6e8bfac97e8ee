import type { Chapter, Resource, SchoolClass, Section, SubjectPlan } from './world'

/** What stands in the world's files: everything but the ids, which follow from the place. */
type Draft<T> = Omit<T, 'id'>
type ClassDraft = Omit<SchoolClass, 'sections' | 'subjects'> & { sections: readonly Draft<Section>[]; subjects: readonly SubjectDraft[] }
type SubjectDraft = Omit<Draft<SubjectPlan>, 'chapters'> & { chapters: readonly ChapterDraft[] }
type ChapterDraft = Omit<Draft<Chapter>, 'resources'> & { resources: readonly Draft<Resource>[] }

/**
 * Class 17 has the sections 17901 and 17902 and the subject plans 1701, 1702 …; 170203 is the third chapter of the
 * second plan, 17020301 its first resource. No id means two things, or a mistaken one could go unnoticed.
 */
export const schoolClass = ({ sections, subjects, ...about }: ClassDraft): SchoolClass => ({
  ...about,
  sections: numbered(`${about.id}9`, sections),
  subjects: numbered(about.id, subjects).map(subject => ({
    ...subject,
    chapters: numbered(subject.id, subject.chapters).map(chapter => ({ ...chapter, resources: numbered(chapter.id, chapter.resources) })),
  })),
})

const numbered = <T>(parent: string, drafts: readonly T[]) =>
  drafts.map((draft, index) => ({ ...draft, id: parent + String(index + 1).padStart(2, '0') }))

export const subject = (name: string, colour: string, ...chapters: readonly ChapterDraft[]): SubjectDraft => ({ name, colour, chapters })

export const chapter = (title: string, ...resources: readonly Draft<Resource>[]): ChapterDraft => ({ title, resources })

export const theme = (name: string, ...chapters: readonly ChapterDraft[]) => chapters.map(each => ({ ...each, theme: name }))

const resource = (kind: Resource['kind']) => (title: string) => ({ kind, title })

export const video = resource('video')
export const worksheet = resource('worksheet')
export const presentation = resource('presentation')
export const activity = resource('activity')
export const book = resource('book')
