/*
 * Lets a teacher mark one student's paper a question at a time. Loading fills the module's list of
 * questions, and an index and the typed text say what is shown; showQuestion and type change these
 * and redraw through the view. Buttons and swipes share one move function, which checks a changed
 * mark and then lets the unsaved-input guard save or discard it. A save updates the question in
 * memory only after the school's request has succeeded, so a failure leaves the typed mark in
 * place.
 */
import { marksProblem } from '../../../base/marks/marksAndRemarks'
import { paperQuestionRule } from '../../../base/marks/marksRules'
import { REPOSITORY_URL } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { reachableAddress } from '../../../base/wire/serverAddress'
import { OpenDocument } from '../../../flows/resources/launchDocument'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnOnline } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { confirmLeaving, guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { askToConfirm, showAlert } from '../../../plugin/dialogs'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import type { Media } from '../../../ui/markup/mediaPaths'
import { type Direction, NEXT } from '../../../ui/paging/previousAndNext'
import { listenForSwipes } from '../../../ui/paging/swipes'
import { getFASAAssessmentDetailsQuestionWise, type PaperQuestion, updateFASAMarksQuestionWise } from './FASAQuestionWise.data'
import { questionWiseView } from './FASAQuestionWise.view'

const SAVE_MARKS = 'Do you wish to save marks?'

const media: Media = {
  addressOf: path => reachableAddress(REPOSITORY_URL + path),
  // Resolving with URL keeps a path that is already a full address as it is, and completes a
  // relative one from the repository.
  open: path => OpenDocument(new URL(path, REPOSITORY_URL).href),
}

let questions: readonly PaperQuestion[] = []
let state: 'loading' | 'unavailable' | 'loaded' = 'loading'
let questionIndex = 0
/** The text of the mark field. It belongs to the question at `questionIndex`. */
let typed = ''

page('FASAQuestionWise', {
  header: {},
  view,
  async ready() {
    store.set('redirectTo', 'FASAQuestionWise')
    listenForSwipes(document.getElementById('mainpage') ?? document.body, loadQuestion)
    await load()
  },
})

guardUnsavedInput({
  question: SAVE_MARKS,
  // Compares text, not numbers, so 1.0 typed over a stored 1 counts as a change. Without a
  // question both sides are empty, and leaving is not held up.
  hasChanges: () => typed !== (questions[questionIndex]?.marks ?? ''),
  save: saveMarks,
  discard: () => showQuestion(questionIndex),
})

async function load(): Promise<void> {
  // Set before the first await, so that a failed network check or request leaves the page in this
  // state, with its retry.
  state = 'unavailable'
  try {
    await requireNetwork()
    questions = await getFASAAssessmentDetailsQuestionWise()
    state = 'loaded'
    if (!questions.length) CustomMessage('No data.')
  } finally {
    // Runs after failure too, to draw the new state; the error still reaches the caller.
    showQuestion(0)
  }
}

function showQuestion(index: number): void {
  questionIndex = index
  type(questions[index]?.marks ?? '')
}

function type(text: string): void {
  typed = text
  draw(view())
}

async function loadQuestion(direction: Direction): Promise<void> {
  // The target is fixed before the awaits, since a save on the way redraws the question being
  // left.
  const index = questionIndex + (direction === NEXT ? 1 : -1)
  const shown = questions[questionIndex]
  // A swipe can point past either end, for example to index -1 from the first question; such a
  // move is ignored.
  if (!shown || !questions[index]) return
  await requireNetwork()
  // Only changed marks are checked: stored ones may exceed a maximum that has lost its fraction.
  if (typed !== shown.marks) checkMarks(shown)
  // Must come before the index changes, because saving and discarding both act on the question at
  // questionIndex. If this rejects, the page stays where it is.
  await confirmLeaving()
  showQuestion(index)
}

/** Shows a toast and throws if the typed marks cannot be saved. */
function checkMarks({ maximum }: PaperQuestion): void {
  const problem = marksProblem(paperQuestionRule, typed, maximum)
  if (problem) throw toastedFailure(problem)
}

/**
 * The Save button sets asksFirst. The guard has already put the same question to the teacher, so
 * its save goes without.
 */
async function saveMarks({ asksFirst = false } = {}): Promise<void> {
  const question = questions[questionIndex]
  if (!question) return
  // A colleague may have corrected the mark that the page still shows.
  if (typed !== '' && typed === question.marks) return CustomMessage('No changes made.')
  await requireNetwork()
  // An empty field gets this far even when no mark is stored, and is refused here.
  checkMarks(question)
  const marks = typed.trim()
  if (asksFirst && !(await askToConfirm(SAVE_MARKS))) return
  await busyWithHeaderLocked(() => updateFASAMarksQuestionWise(question, marks))
  // The object is changed in place, so the view keeps the same field. Showing it again copies the
  // trimmed mark into typed; otherwise a mark typed with a space would still count as unsaved.
  question.marks = marks
  showQuestion(questionIndex)
  CustomMessage('Questionwise marks updated successfully.')
}

function view() {
  return questionWiseView({
    studentName: store.get('evaluateStudentFullName'),
    state,
    questions,
    questionIndex,
    typed,
    media,
    type,
    onProblem: showAlert,
    move: loadQuestion,
    save: () => saveMarks({ asksFirst: true }),
    retry: () => busy(load),
    exit: () => returnOnline('EvaluateStudents'),
  })
}
