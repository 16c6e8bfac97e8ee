/*
 * Turns short calls into question drafts, and drafts into numbered questions. The choice helpers
 * read the right answers from starred options and then strip the stars, so the finished data holds
 * plain texts and positions counted from 0. Drafts carry no id until numberedQuestions gives them
 * one.
 */
import type {
  Blanks,
  ManyChoices,
  Match,
  OneChoice,
  Question,
  QuestionDraft,
  Sequence,
  TrueFalse,
  Written,
} from '../types/testQuestionTypes'

/** Gives questions the ids that follow from their test: 170101701003 is the third question of test 170101701. */
export const numberedQuestions = (testId: string, drafts: readonly QuestionDraft[]): Question[] =>
  drafts.map((draft, index) => {
    // Three digits are a minimum: a thousandth question would end in 1000, not be cut.
    const id = testId + String(index + 1).padStart(3, '0')
    // Twenty digits fill the first and last groups of the guid: 170101701003 becomes 00000000 and
    // 170101701003.
    const digits = id.padStart(20, '0')
    // The new id and guid follow the spread, so questions that already have them can be numbered
    // again.
    return { ...draft, id, guid: `${digits.slice(0, 8)}-0000-4000-8000-${digits.slice(8)}` }
  })

// Short forms for questions of one mark. In lists of options, a leading "*" marks the right ones.

const isStarred = (option: string) => option.startsWith('*')
/**
 * Takes away one star only, so "**" leaves a visible "*".
 */
const withoutStars = (options: readonly string[]) => options.map(option => option.replace(/^\*/, ''))

/**
 * The first starred option counts; without a star, `right` is -1.
 */
export const oneOf = (...options: string[]) => ({ options: withoutStars(options), right: options.findIndex(isStarred) })

export const oneChoice = (text: string, ...options: string[]): OneChoice => ({ kind: 'oneChoice', text, marks: 1, ...oneOf(...options) })

/**
 * Collects the positions of the stars: '*a', 'b', '*c' gives [0, 2], and no star gives an empty
 * list.
 */
export const manyChoices = (text: string, ...options: string[]): ManyChoices => ({
  kind: 'manyChoices',
  text,
  marks: 1,
  options: withoutStars(options),
  right: options.flatMap((option, index) => (isStarred(option) ? [index] : [])),
})

export const trueFalse = (text: string, isTrue: boolean): TrueFalse => ({ kind: 'trueFalse', text, marks: 1, isTrue })

/** Takes one key for each blank; a list holds alternatives. */
export const blanks = (text: string, ...keys: (string | string[])[]): Blanks => ({
  kind: 'blanks',
  text,
  marks: 1,
  accepted: keys.map(key => [key].flat()),
})

export const match = (text: string, ...pairs: [string, string][]): Match => ({ kind: 'match', text, marks: 1, pairs })

/**
 * Callers pass the items in their right order.
 */
export const sequence = (text: string, ...items: string[]): Sequence => ({ kind: 'sequence', text, marks: 2, items })

/**
 * Fixes the kind, marks and word limit first, so that each short form below needs only the texts.
 */
const written =
  (kind: Written['kind'], marks: number, wordLimit: number) =>
  (text: string, feedback?: string, studentAnswers?: readonly string[]): Written => ({
    kind,
    text,
    marks,
    wordLimit,
    feedback,
    studentAnswers,
  })

export const essay = written('essay', 5, 200)
export const longAnswer = written('longAnswer', 4, 120)
export const veryShortAnswer = written('veryShortAnswer', 2, 30)
export const sourceBased = written('sourceBased', 3, 80)
export const caseBased = written('caseBased', 4, 100)

/**
 * Returns a copy; hints that the question already had are replaced, not extended.
 */
export const withHints = (question: QuestionDraft, ...hints: string[]): QuestionDraft => ({ ...question, hints })

export const fraction = (numerator: number, denominator: number) =>
  `<math xmlns="http://www.w3.org/1998/Math/MathML"><mfrac><mn>${numerator}</mn><mn>${denominator}</mn></mfrac></math>`
