import { marksProblem, remarksProblem } from '../../../base/marks/marksAndRemarks'
import { observationScoreRule } from '../../../base/marks/marksRules'
import { observationRemarksRule } from '../../../base/marks/remarksRules'
import { store } from '../../../base/store/store'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage } from '../../../frame/navigation/navigation'
import { confirmLeaving, guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { showAlert } from '../../../plugin/dialogs'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import {
  type Evaluation,
  fetchStudentRecords,
  type ObservedStudent,
  sendAndSaveRubricsRemarksAndMarks,
} from './OfflineActivityEvaluation.data'
import { observationView, type StudentList } from './OfflineActivityEvaluation.view'
import { loadOfflineActivity, sendWSForUpdateRubricsData, sendWsForRublicLevelData } from './rubricRequests'
import { type Category, deleteOAFromDB, fetchOfflineActivityRubricsData, readChoices, updateEvaluation } from './rubricTables'
import { asTotal, type LevelMarks, withLevel } from './runningTotal'

const isByRubrics = store.get('EvaluationType') === '1'

let students: StudentList = 'loading'
let selected: ObservedStudent | undefined
/** The selected student's unsaved input. */
let draft: Evaluation | undefined
let levelMarks: LevelMarks = new Map()
let categories: readonly Category[] = []
let category: Category | undefined

page('OfflineActivityEvaluation', { header: {}, view, ready: load })

guardUnsavedInput({
  question: 'Are you sure you want to exit and save the data?',
  hasChanges: () => draft !== undefined,
  save: async () => ((await networkCheck()) ? validateAndSaveOfflineActivity() : CustomMessage('No network.. No data saved')),
  discard: () => setDraft(undefined),
})

async function load(): Promise<void> {
  try {
    await deleteOAFromDB()
    if (isByRubrics) await loadRubrics()
    students = await fetchStudentRecords(await readChoices())
    if (students[0]) select(students[0])
  } finally {
    if (students === 'loading') students = 'unavailable'
    draw(view())
  }
}

async function loadRubrics(): Promise<void> {
  levelMarks = await sendWsForRublicLevelData()
  await loadOfflineActivity(levelMarks)
  categories = await fetchOfflineActivityRubricsData()
  category = categories[0]
}

function select(student: ObservedStudent): void {
  selected = student
  store.set('StudentID', student.studentId)
  store.set('ScheduleUserId', student.scheduleUserId)
  draw(view())
}

async function switchStudent(student: ObservedStudent): Promise<void> {
  if (student === selected) return
  await confirmLeaving('Do you want save the data?')
  select(student)
}

function setDraft(next: Evaluation | undefined): void {
  draft = next
  draw(view())
}

async function validateAndSaveOfflineActivity(): Promise<void> {
  const student = selected
  if (!student) return
  const input = draft ?? student.saved
  if (!validateRemarksAndScore(input, student)) return
  const evaluation = isByRubrics ? { ...input, score: asTotal(input.score) } : input
  await busyWithHeaderLocked(async () => {
    if (isByRubrics) {
      await updateEvaluation(student.studentId, evaluation.levels, categories, levelMarks)
      await sendWSForUpdateRubricsData(student)
    }
    await sendAndSaveRubricsRemarksAndMarks(student, evaluation)
    student.saved = evaluation
    setDraft(undefined)
    CustomMessage(isByRubrics ? 'Rubrics/Remarks saved successfully' : 'Score/Remarks saved successfully')
  })
}

/** Shows a toast for each problem, and returns true if there is none. */
function validateRemarksAndScore({ score, remarks }: Evaluation, { maximum, saved }: ObservedStudent): boolean {
  const ofScore = isByRubrics ? undefined : marksProblem(observationScoreRule, score, maximum)
  const ofRemarks = remarks && remarks === saved.remarks ? undefined : remarksProblem(observationRemarksRule, remarks)
  const problems = [ofScore, ofRemarks].filter(problem => problem !== undefined)
  for (const problem of problems) CustomMessage(problem)
  return problems.length === 0
}

async function exit(): Promise<void> {
  await confirmLeaving()
  await busy(deleteOAFromDB)
  await goToDesiredPreviousPage()
}

function view() {
  const evaluation = draft ?? selected?.saved
  return observationView({
    name: store.get('AssetName'),
    start: store.get('evaluateStartDate'),
    end: store.get('evaluateEndDate'),
    students,
    form: selected &&
      evaluation && {
        student: selected,
        evaluation,
        rubrics: isByRubrics ? { categories, category } : undefined,
        change: change => setDraft({ ...evaluation, ...change }),
        chooseLevel: (rubricId, levelId) => setDraft(withLevel(evaluation, rubricId, levelId, levelMarks)),
        chooseCategory(chosen) {
          category = chosen
          draw(view())
        },
        onProblem: showAlert,
      },
    select: switchStudent,
    save: validateAndSaveOfflineActivity,
    retry: () => busy(load),
    exit,
  })
}
