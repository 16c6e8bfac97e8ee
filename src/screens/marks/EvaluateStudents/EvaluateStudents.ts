import { marksProblem } from '../../../base/marks/marksAndRemarks'
import { paperTotalRule } from '../../../base/marks/marksRules'
import { store } from '../../../base/store/store'
import { sectionList } from '../../../flows/assessments/sectionList'
import { busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirectOnline, returnOnline } from '../../../frame/navigation/navigation'
import { keepChoices } from '../../../frame/navigation/place'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { alertedFailure, askToConfirm, showAlert } from '../../../plugin/dialogs'
import { CustomMessage } from '../../../plugin/toast'
import { displayDetailedTestReport1, isChanged, presentStudents, type StudentTotal, sendWSOAForUpdateMrks } from './EvaluateStudents.data'
import { evaluateStudentsView, type ListStyle } from './EvaluateStudents.view'

const SAVE_FIRST = 'Please save the data before navigating as the data entered will be lost.'

const list = sectionList(displayDetailedTestReport1, redraw)
const last = keepChoices(() => ({ style }))
let style: ListStyle = last.style ?? 'Questionwise'

page('EvaluateStudents', { header: {}, view, ready: list.load })

guardUnsavedInput({
  question: SAVE_FIRST,
  hasChanges: () => list.students().some(isChanged),
  save: saveTotals,
  discard() {
    for (const student of list.students()) Object.assign(student, { typed: student.score, isUnlocked: false })
    redraw()
  },
})

/** Shows an alert and throws for the first total that cannot be saved. */
async function checkTotals(students: readonly StudentTotal[]): Promise<void> {
  for (const student of students) {
    const problem = problemOf(student)
    if (problem) throw await alertedFailure(`${student.name}: ${problem}`)
  }
}

function problemOf({ typed, score, maximum, isByQuestion, isUnlocked }: StudentTotal): string | undefined {
  // The school would leave such a total as it is, and still report success.
  if (isByQuestion && !isUnlocked)
    return 'Marks by question have been entered meanwhile. Tap the pencil: "OK" replaces them, "Cancel" keeps them.'
  // An empty total is not sent, and the school may keep the one that it has.
  if (score !== '' && typed.trim() === '') return `A saved score cannot be emptied. Enter ${score} again, or a new score.`
  return marksProblem(paperTotalRule, typed, maximum)
}

/** Saves the changed totals, and with them the others as the school has them by now: they may have been corrected elsewhere. */
async function saveTotals(): Promise<void> {
  const changed = list.students().filter(isChanged)
  if (!changed.length) return CustomMessage('No changes made.')
  await checkTotals(changed)
  await requireNetwork()
  await busyWithHeaderLocked(async () => {
    const present = await presentStudents()
    const saved = changed.filter(student => renew(student, present))
    redraw()
    await checkTotals(saved)
    if (saved.length) {
      const totals = new Map([...present, ...saved].map(student => [student.scheduleUserId, student]))
      await sendWSOAForUpdateMrks([...totals.values()])
      await showAlert('Studentwise marks updated successfully')
    }
    await list.load()
  })
}

/** Gives a changed row what the school has by now, beside the teacher's input. Returns false after a toast if the student has left. */
function renew(student: StudentTotal, present: readonly StudentTotal[]): boolean {
  const { scheduleUserId, name, typed, isUnlocked } = student
  const found = present.find(each => each.scheduleUserId === scheduleUserId)
  if (found) Object.assign(student, found, { typed, isUnlocked })
  else CustomMessage(`${name} no longer takes part in this assessment. The score ${typed} was not saved.`)
  return found !== undefined
}

async function switchList(next: ListStyle): Promise<void> {
  await requireNetwork()
  if (next === 'Studentwise') await list.load()
  else if (list.students().length && !(await updateMarks())) return
  style = next
  redraw()
}

/** Offers to save before the totals are left. False if the teacher stays. */
async function updateMarks(): Promise<boolean> {
  const agrees = await askToConfirm(SAVE_FIRST, { yes: 'Save & Continue' })
  if (agrees) await saveTotals()
  return agrees
}

async function unlock(student: StudentTotal): Promise<void> {
  await requireNetwork()
  student.isUnlocked = await askToConfirm('Entered score will be reflected in reports do you want to update.')
  // She may have typed a total before the school had marks by question.
  if (!student.isUnlocked) student.typed = student.score
  redraw()
}

function evaluateQuestionWise({ scheduleUserId, studentId, name }: StudentTotal): Promise<void> {
  store.set('evaluateScheduleUserId', scheduleUserId)
  store.set('evaluateStudentID', studentId)
  store.set('evaluateStudentFullName', name)
  return redirectOnline('FASAQuestionWise')
}

function redraw(): void {
  draw(view())
}

function view() {
  return evaluateStudentsView({
    list: list.current(),
    style,
    switchList,
    type(student, text) {
      student.typed = text
      redraw()
    },
    onProblem: showAlert,
    unlock,
    evaluate: evaluateQuestionWise,
    save: saveTotals,
    exit: () => returnOnline('AssessmentsTests'),
  })
}
