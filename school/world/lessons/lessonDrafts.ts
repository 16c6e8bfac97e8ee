/*
 * Supplies the building blocks for writing lessons: functions that fill in the usual fields of a
 * stage or a day, and small functions that wrap text in HTML. The markup functions return plain
 * strings, so callers join them with + and pass the result on as a description. None of them
 * escapes its input, which lets texts carry tags and entities but obliges authors to write a
 * literal < as &lt;. `LESSON_IMAGE` has the g flag and so keeps a position between calls of `exec`
 * or `test`; `matchAll` works on a copy.
 */
import type { Chapter } from '../types/classTypes'
import type { Day, Lesson, Stage } from '../types/lessonTypes'
import type { Resource } from '../types/resourceTypes'

/**
 * Lessons are written without an id, so whoever turns a draft into a full lesson has to add one.
 */
export type LessonDraft = Omit<Lesson, 'id'>

/** What is written for one chapter. The rest is filled in by `teachingOf`. */
interface WrittenTeaching extends Partial<Pick<Chapter, 'plan' | 'hindiPlan'>> {
  /**
   * Either absent or holding at least one lesson. An empty list would replace the general lesson
   * in `teachingOf` and leave the chapter with none, so the tuple type forbids it.
   */
  lessons?: readonly [LessonDraft, ...LessonDraft[]]
}

/** By chapter title. `use` returns the chapter's resources with these titles. */
export type WrittenChapters = Record<string, (use: (...titles: string[]) => Resource[]) => WrittenTeaching>

/**
 * `rest` is spread last and wins over the defaults, so { setting: 'Group' } replaces 'Whole
 * class'. It can also replace the code, the minutes or the description.
 */
export const stage = (code: string, minutes: number, description: string, rest: Partial<Stage> = {}): Stage => ({
  code,
  minutes,
  setting: 'Whole class',
  questions: [],
  description,
  resources: [],
  ...rest,
})

export const WARM_UP = 'E0011'
export const PROCEDURE = 'E0012'
export const WRAP_UP = 'E0015'
export const HOMEWORK = 'E0016'
export const NEXT_SESSION = 'E0017'

/**
 * The description is wrapped in one paragraph here, so pass inline text and not the result of `p`.
 * A description given in `rest` replaces it unwrapped.
 */
export const day = (title: string, description: string, rest: Partial<Day> = {}): Day => ({
  title,
  periods: 1,
  description: p(description),
  material: '',
  homework: [],
  ...rest,
})

/**
 * Joins without a separator: tag 'li' with 'a' and 'b' gives <li>a</li><li>b</li>. An empty list
 * gives an empty string.
 */
const each = (tag: string, texts: readonly string[]) => texts.map(text => `<${tag}>${text}</${tag}>`).join('')

/**
 * Each argument becomes a paragraph of its own, which is how a formula is set apart from the
 * sentence before it.
 */
export const p = (...paragraphs: string[]) => each('p', paragraphs)
export const bullets = (...items: readonly string[]) => `<ul>${each('li', items)}</ul>`
export const steps = (...items: readonly string[]) => `<ol>${each('li', items)}</ol>`

/**
 * Each argument is a row. Headings get no special treatment: a first row of headings is made of td
 * cells like the others, and rows of unequal length are not evened out.
 */
export const table = (...rows: string[][]) => `<table border="0">${rows.map(cells => `<tr>${each('td', cells)}</tr>`).join('')}</table>`

/** A picture of "LessonImages.zip". */
export const lessonImage = (file: string, description: string) =>
  `<p><matimage uri="/ZQ_RootRepository/LessonImages/${file}" alt="${description}" width="420"></matimage></p>`

/** Finds the file that `lessonImage` names. */
export const LESSON_IMAGE = /\/LessonImages\/([\w.]+)/g
