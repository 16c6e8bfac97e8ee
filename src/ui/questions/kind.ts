import type { TemplateResult } from 'lit-html'
import type { Media } from '../markup/mediaPaths'
import type { Answer, Answering, AnswerRow, ForwardMove, Question, SubmittedRow } from './question'

/** Everything that depends on the type of a question. `Body` is the question as this kind has read it. */
export interface Kind<Body> {
  /** Orders the choices and splits their keys. Returns nothing when the question cannot be read. */
  read(question: Question): Body | undefined
  recorded(body: Body, rows: readonly AnswerRow[]): Answer
  toRows(body: Body, answer: Answer): AnswerRow[]
  isAttempted(body: Body, answer: Answer): boolean
  /** The moves that a test without skipping refuses until the question is attempted; none where there is nothing to answer. */
  movesThatNeedAnswer(body: Body): readonly ForwardMove[]
  /** Returns nothing for the kinds that the device does not score. */
  score(body: Body, answer: Answer): number | undefined
  maximum(body: Body): number
  drawToAnswer(body: Body, answering: Answering): TemplateResult
  /** Reads a student's answer. Its rows differ from those that the player records. */
  submitted(body: Body, rows: readonly SubmittedRow[]): Answer
  /** Draws a student's answer with what is right and wrong in it. */
  drawForReview(body: Body, answer: Answer, media: Media): TemplateResult
  /** Draws the question with its right answers. Without this, only the text is drawn. */
  drawKey?(body: Body, media: Media): TemplateResult
  /** For the kinds whose maximum stands in another column of a review package. */
  maximumInReview?(body: Body): number
}

export const EVERY_MOVE: readonly ForwardMove[] = ['next', 'link']

export const NO_ANSWER: Answer = new Map()

/** Separates the values of several blanks, lists or items within one field. */
export const SEPARATOR = '//'

/** Returns the answer with one entry set. That entry becomes the last, so an answer tells which place changed last. */
export const withEntry = (answer: Answer, place: string, entry: string): Answer => new Map([...without(answer, place), [place, entry]])

export const without = (answer: Answer, place: string): Answer => new Map([...answer].filter(([other]) => other !== place))

export const hasEntry = (answer: Answer) => [...answer.values()].some(entry => entry !== '')

/** The answer whose places are the positions of the entries, counted from 0. */
export const byPosition = (entries: readonly string[]): Answer => new Map(entries.map((entry, index) => [String(index), entry]))

export const entryAt = (answer: Answer, position: number) => answer.get(String(position)) ?? ''

/** An empty or missing field counts as 0. */
export const marksIn = (field: string | undefined) => Number.parseFloat(field ?? '') || 0

/** Rounded, so that 0.1 and 0.2 are stored as "0.3". */
export const sumOf = (marks: readonly number[]) => Number(marks.reduce((sum, next) => sum + next, 0).toFixed(6))

export const sumOfMarks = (choices: readonly { marks: string }[]) => sumOf(choices.map(({ marks }) => marksIn(marks)))

/** Sorts as the database sorts texts: "10" comes before "2". */
export const sortedAsText = <Item>(items: readonly Item[], textOf: (item: Item) => string) =>
  items.toSorted((a, b) => Number(textOf(a) > textOf(b)) - Number(textOf(a) < textOf(b)))

/** Pairs the places of an answer with their entries. Lists of different lengths cannot be paired, and give no answer. */
export const pairedEntries = (places: readonly string[], entries: readonly string[]): Answer =>
  places.length === entries.length ? new Map(places.map((place, index) => [place, entries[index] ?? ''])) : NO_ANSWER
