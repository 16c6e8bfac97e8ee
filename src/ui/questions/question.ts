import type { TemplateResult } from 'lit-html'
import type { Media } from '../markup/mediaPaths'
import type { Picture } from '../pictures/zonedPicture'

/** A stored question with its markup restored. */
export interface Question {
  id: number
  /** A `QuestionType`, or a code that this app does not know. */
  type: number
  text: string
  maxChoices: number
  /** The picture on which lists or labels are placed; missing when it cannot be read. */
  picture?: Picture
  /** `EssayMark`: the maximum marks of a written answer. */
  essayMark?: string
  /** `EssayWord`: the word limit of a written answer; missing when the column holds no value. */
  wordLimit?: string
  /** In stored order. */
  choices: readonly Choice[]
}

/** An option, an item or an answer key. Marks stay texts, because the key of several blanks holds "1//0.5". */
export interface Choice {
  /** The `Id` of the stored row. */
  id: number
  /** `ChoiceOrder`: what names the choice within its question. */
  key: string
  text: string
  marks: string
  negativeMarks: string
  questionMarks: string
  answerOrder: string
  correctChoiceIdent: string
  feedback: string
  /** `ChoiceIdent`: how a submitted answer names a list or a label on a picture. */
  ident?: string
  /** `isCaseSensitive`: the flags of all blanks. */
  caseFlags?: string
}

/** The columns of a student's submitted answer that depend on the kind of question, with the text restored. */
export interface SubmittedRow {
  choiceIdent: string
  responseText: string
}

/** Place to entry: option → '', blank → text, left key → right key, position → item, zone → option or label. */
export type Answer = ReadonlyMap<string, string>

/** The columns of a recorded answer that depend on the kind of question. */
export interface AnswerRow {
  choiceId: number
  choiceIdent: string
  responseText: string | null
  marks: string
}

/** The ways to a later question: the Next button or a swipe, and a numbered link. */
export type ForwardMove = 'next' | 'link'

export interface Answering {
  answer: Answer
  /** Receives the whole new answer at every change. The caller keeps it and draws again. */
  change(next: Answer): void
  /** Receives the message for a change that the question does not allow. */
  refuse(message: string): void
  media: Media
}

/** A question of any type, as the player works with it. */
export interface PlayableQuestion {
  maximum: number
  /** Whether the device works out the marks; only such questions count towards the total of a test. */
  isScored: boolean
  recorded(rows: readonly AnswerRow[]): Answer
  /** The rows that replace all recorded rows of the question; none for an empty answer. */
  toRows(answer: Answer): AnswerRow[]
  isAttempted(answer: Answer): boolean
  /** Whether a test that allows no skipping lets the teacher move on. */
  mayLeave(answer: Answer, move: ForwardMove): boolean
  /** Draws the question's text and its answer controls. */
  draw(answering: Answering): TemplateResult
}
