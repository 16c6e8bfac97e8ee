import { store } from '../../../base/store/store'
import { CustomMessage } from '../../../plugin/toast'
import { type Direction, NEXT } from '../../../ui/paging/previousAndNext'
import type { Answer, AnswerRow, ForwardMove } from '../../../ui/questions/question'
import { type Hints, MAX_HINTS } from './hintPanel'
import { type LoadedTest, recordAnswer } from './PreviewTest.data'
import { positionAfterStep, type QuestionFilter, visitedPositions } from './questionFlow'

const FIRST_HINT_CLOSED: Hints = { count: 1, isOpen: false }

/** The state of one visit to a test. Every change is drawn at once; answers are written to the database behind it. */
export class TestPlayer {
  position = 0
  /** The answer to the question that shows. */
  answer: Answer = new Map()
  hints = FIRST_HINT_CLOSED
  /** The recorded rows of each question, by position. */
  private readonly rows: (readonly AnswerRow[])[]
  private lastWrite: Promise<void> = Promise.resolve()

  constructor(
    readonly test: LoadedTest,
    private readonly redraw: () => void,
  ) {
    this.rows = test.questions.map(({ answerRows }) => answerRows)
    this.enter(0)
  }

  /** The question that shows; none in an empty test. */
  get question() {
    return this.test.questions[this.position]
  }

  /** For each question, whether an answer is recorded. */
  get answered(): boolean[] {
    return this.rows.map(rows => rows.length > 0)
  }

  get filter(): QuestionFilter {
    return store.get('ansunansSel') || 'all'
  }

  get visited(): number[] {
    return visitedPositions(this.answered, this.filter)
  }

  /** Whether the attempt may be finished, as far as the test's rule on answering everything goes. */
  get mayFinish(): boolean {
    return this.question !== undefined && (!this.test.settings.needsAllAnswers || this.answered.every(Boolean))
  }

  /** Steps to the previous or the next question. */
  loadQuestion(direction: Direction): void {
    if (direction === NEXT && this.refuses('next')) return
    const target = positionAfterStep(this.visited, this.position, direction)
    if (target !== undefined) this.show(target)
  }

  /** Opens a question by its numbered link. Returns false if the move was refused. */
  navigateToQuestion(target: number): boolean {
    if (target > this.position && this.refuses('link')) return false
    this.show(target)
    return true
  }

  chooseFilter(filter: QuestionFilter): void {
    store.set('ansunansSel', filter)
    this.redraw()
  }

  changeAnswer(answer: Answer): void {
    if (!this.question) return
    const rows = this.question.toRows(answer)
    this.answer = answer
    this.rows[this.position] = rows
    this.lastWrite = recordAnswer(this.test.id, this.question.id, rows)
    this.redraw()
  }

  /** Resolves when all answers so far are written. A failed write has shown its toast and holds nobody up. */
  async answersWritten(): Promise<void> {
    await Promise.allSettled([this.lastWrite])
  }

  toggleHints(): void {
    this.hints = { ...this.hints, isOpen: !this.hints.isOpen }
    this.redraw()
  }

  showNextHint(): void {
    this.hints = { ...this.hints, count: Math.min(this.hints.count + 1, MAX_HINTS) }
    this.redraw()
  }

  /** Applies the rule against skipping, and shows its toast. */
  private refuses(move: ForwardMove): boolean {
    const isRefused = !this.test.settings.allowsSkipping && this.question?.mayLeave(this.answer, move) === false
    if (isRefused) CustomMessage('Please answer the question you cannot skip and move')
    return isRefused
  }

  private show(position: number): void {
    this.enter(position)
    this.redraw()
    scrollTo(0, 0)
  }

  private enter(position: number): void {
    this.position = position
    this.answer = this.question?.recorded(this.rows[position] ?? []) ?? new Map()
    this.hints = FIRST_HINT_CLOSED
  }
}
