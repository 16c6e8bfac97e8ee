// Not used by the app.
import { store } from '../../../base/store/store'
import { busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { toastFailure } from '../../../frame/lifecycle/failures'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { marksIn, sumOf } from '../../../ui/questions/kind'
import { type Essay, fetchEssays, sendMarks, updateTotalMarksToDb } from './EssayTypeEvaluation.data'
import { type EssayBlock, essayEvaluationView } from './EssayTypeEvaluation.view'

/**
 * The state of the page. Typing and saving change these blocks in place, while discarding replaces
 * them with new ones.
 */
let blocks: EssayBlock[] = []

page('EssayTypeEvaluation', { header: {}, view, ready: openEssays })

/**
 * Goes back to the report if the fetch fails or finds no essays. The guard is set only after a
 * successful load, so this way out does not ask about unsaved marks.
 */
async function openEssays(): Promise<void> {
  try {
    blocks = (await fetchEssays()).map(untouched)
    // Thrown inside the `try`, so that an empty list takes the same way out as a failed request.
    if (!blocks.length) throw toastedFailure('No data available')
  } catch (failure) {
    toastFailure(failure)
    return redirectToPreviousPage()
  }
  guardUnsavedInput({
    question: 'Do you wish to save marks?',
    // Typed text counts even before it has been checked, so leaving in the middle of an entry asks
    // too.
    hasChanges: () => blocks.some(block => block.isChanged || block.isTyped),
    save: sendUpdatedMarksToServer,
    discard() {
      // Goes back to the marks at the school, which include those accepted by an earlier save.
      blocks = blocks.map(untouched)
      draw(view())
    },
  })
  draw(view())
}

const untouched = (essay: Essay): EssayBlock => ({
  ...essay,
  marks: essay.marksAtSchool,
  text: essay.marksAtSchool,
  isTyped: false,
  isChanged: false,
})

function view() {
  const titles: Partial<Record<string, string>> = {
    TestReportTab: store.get('TestName'),
    AssignmentReportTab: store.get('AssignmentName'),
    LabActivityReportTab: store.get('labActivityName'),
  }
  return essayEvaluationView({
    title: titles[store.get('ReportSelectionVal')] ?? '',
    studentName: store.get('StudentName'),
    blocks,
    change(block, values) {
      // Changed in place, because the view's handlers go on reading the same block: a refused
      // entry clears `isTyped`, and the `focusout` after it must see that.
      Object.assign(block, values)
      draw(view())
    },
    warn: CustomMessage,
    // Leaves only when the save resolves; a refused mark, or nothing to save, keeps the page open.
    save: () => sendUpdatedMarksToServer().then(redirectToPreviousPage),
    cancel: redirectToPreviousPage,
  })
}

/** Rejects, after a toast, unless the school has accepted every changed mark. The others stay on the screen, to be sent again. */
async function sendUpdatedMarksToServer(): Promise<void> {
  // A box is checked when it loses the focus, which a tap on a button does not cause on iOS.
  if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
  // Collected after the blur, which is what turns a typed entry into a change.
  const changed = blocks.filter(block => block.isChanged)
  if (!changed.length) throw toastedFailure('Please edit marks before saving')
  await busyWithHeaderLocked(async () => {
    const reply = await sendMarks(changed.map(markOf))
    const accepted = changed.filter(({ id }) => reply.isAccepted(id))
    // Only what changed counts: a mark raised from 1.5 to 2 and one lowered from 3 to 2 give 0.5 -
    // 1 = -0.5.
    const difference = sumOf(accepted.map(({ marks, marksAtSchool }) => marksIn(marks) - marksIn(marksAtSchool)))
    if (accepted.length) await updateTotalMarksToDb(accepted.map(markOf), difference, reply.result)
    // Follows the database write, so if that fails the blocks still count as changed. Afterwards
    // the next difference starts from the new marks.
    for (const block of accepted) Object.assign(block, { marksAtSchool: block.marks, isChanged: false })
    // Thrown last, when the accepted marks are already stored.
    if (accepted.length < changed.length) throw toastedFailure('few marks is not saved properly. Please try after some time')
    CustomMessage('All marks updated sucessfully')
  })
}

const markOf = ({ id, marks }: EssayBlock) => ({ questionId: id, marks })

function redirectToPreviousPage(): Promise<void> {
  return returnTo('TestDetailReport')
}
