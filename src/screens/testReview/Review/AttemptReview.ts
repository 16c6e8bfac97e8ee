import { marksProblem, remarksProblem, withPlainLineBreaks } from '../../../base/marks/marksAndRemarks'
import { reviewMarksRule } from '../../../base/marks/marksRules'
import { reviewRemarksRule } from '../../../base/marks/remarksRules'
import { ASCIIToString } from '../../../base/text/text'
import { sumOf } from '../../../ui/questions/kind'
import { type AnsweredQuestion, type StoredAttempt, storeMark, storeRemarks } from './Review.data'

export type Tab = 'Review' | 'Evaluate' | 'Remarks'

/** The attempt on the screen, with the teacher's input. Every student gets a new one, so no input can pass to another student. */
export class AttemptReview {
  currentTab: Tab = 'Review'
  questionIndex = 0
  /** The text of the marks box. It belongs to `essay`. */
  marks = ''
  remarks: string
  /** A mark was stored, and no upload has been started since. */
  isUploadDue = false
  readonly essays: readonly AnsweredQuestion[]
  #essayIndex = 0
  #prevEssayMarks = ''
  #savedRemarks: string

  constructor(readonly attempt: StoredAttempt) {
    this.essays = attempt.questions.filter(question => question.isMarkedByTeacher)
    this.remarks = this.#savedRemarks = ASCIIToString(attempt.result?.storedRemarks ?? '')
    this.showEssay(0)
  }

  get question(): AnsweredQuestion | undefined {
    return this.attempt.questions[this.questionIndex]
  }

  get essayIndex(): number {
    return this.#essayIndex
  }

  get essay(): AnsweredQuestion | undefined {
    return this.essays[this.#essayIndex]
  }

  get total(): number | undefined {
    const { questions, result } = this.attempt
    return questions.length ? sumOf(questions.map(({ marks }) => marks)) : result?.marksSecured
  }

  get areMarksChanged(): boolean {
    return this.marks !== this.#prevEssayMarks
  }

  get areRemarksChanged(): boolean {
    return withPlainLineBreaks(this.remarks) !== withPlainLineBreaks(this.#savedRemarks)
  }

  /** Why the input cannot be saved, and on which tab; undefined when it can. */
  get problem(): { message: string; tab: Tab } | undefined {
    // A stored mark above the maximum is not checked, since it must not trap the teacher on this question.
    const ofMarks = this.areMarksChanged && marksProblem(reviewMarksRule, this.marks, this.essay?.maximum ?? 0)
    if (ofMarks) return { message: ofMarks, tab: 'Evaluate' }
    const ofRemarks = this.areRemarksChanged && remarksProblem(reviewRemarksRule, this.remarks)
    return ofRemarks ? { message: ofRemarks, tab: 'Remarks' } : undefined
  }

  /** Moves to a teacher-marked question, and puts its stored marks into the box. */
  showEssay(index: number): void {
    this.#essayIndex = index
    this.marks = this.#prevEssayMarks = this.essay?.marks.toFixed(2) ?? ''
  }

  discard(): void {
    this.showEssay(this.#essayIndex)
    this.remarks = this.#savedRemarks
  }

  /** An empty box and a lone point count as 0. */
  async storeMarks(): Promise<void> {
    const { essay, marks: typed } = this
    if (!essay) return
    const marks = /\d/.test(typed) ? typed : '0'
    await storeMark(this.attempt, essay.id, marks)
    this.isUploadDue = true
    essay.marks = Number(marks)
    this.#prevEssayMarks = typed
  }

  async storeRemarks(): Promise<void> {
    const { remarks } = this
    await storeRemarks(this.attempt, remarks)
    this.#savedRemarks = remarks
  }
}
