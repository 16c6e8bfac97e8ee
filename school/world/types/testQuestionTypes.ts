/** A question of a test, with its key. Texts are markup; they name a file of `media/` as "MediaResources/<file>". */
export type Question = QuestionDraft & { id: string; guid: string }

export type QuestionDraft = OneChoice | ManyChoices | TrueFalse | Blanks | Match | Sequence | ListsOnPicture | LabelsOnPicture | Written

interface Common {
  text: string
  hints?: readonly string[]
  /** For a right answer; for each right option, blank, pair or zone where there are several. */
  marks: number
  /** Given instead of `marks` for a wrong answer: zero or less. */
  negativeMarks?: number
}

export interface OneChoice extends Common {
  kind: 'oneChoice'
  options: readonly string[]
  /** The index of the right option. */
  right: number
}

/** A student may tick as many options as are right. */
export interface ManyChoices extends Common {
  kind: 'manyChoices'
  options: readonly string[]
  right: readonly number[]
}

export interface TrueFalse extends Common {
  kind: 'trueFalse'
  isTrue: boolean
}

/** Each "___" in the text is a blank. */
export interface Blanks extends Common {
  kind: 'blanks'
  /** For each blank, the answers that count as right. */
  accepted: readonly (readonly string[])[]
  isCaseSensitive?: boolean
}

export interface Match extends Common {
  kind: 'match'
  pairs: readonly (readonly [left: string, right: string])[]
}

export interface Sequence extends Common {
  kind: 'sequence'
  /** In the right order. */
  items: readonly string[]
}

interface ListsOnPicture extends Common {
  kind: 'listsOnPicture'
  picture: QuestionPicture
  zones: readonly (Zone & Pick<OneChoice, 'options' | 'right'>)[]
}

interface LabelsOnPicture extends Common {
  kind: 'labelsOnPicture'
  picture: QuestionPicture
  zones: readonly (Zone & { label: string })[]
}

/** An answer in the student's own words, which the teacher marks. */
export interface Written extends Common {
  kind: 'essay' | 'longAnswer' | 'veryShortAnswer' | 'sourceBased' | 'caseBased'
  wordLimit: number
  /** A model answer. */
  feedback?: string
  /** What the students write, in turns. Without these they write something general. */
  studentAnswers?: readonly string[]
}

interface QuestionPicture {
  path: string
  width: number
  height: number
}

/** The top left corner of a place on a picture, in per cent of its width and height. */
interface Zone {
  x: number
  y: number
}
