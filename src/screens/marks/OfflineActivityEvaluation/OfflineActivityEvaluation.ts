import { marksProblem, remarksProblem } from '../../../base/marks/marksAndRemarks'
import { observationScoreRule } from '../../../base/marks/marksRules'
import { observationRemarksRule } from '../../../base/marks/remarksRules'
import { allLevels, type ChosenLevels, levelNotSent } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage } from '../../../frame/navigation/navigation'
import { confirmLeaving, guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import { showAlert } from '../../../plugin/dialogs'
import { networkCheck } from '../../../plugin/network'
import { CustomMessage } from '../../../plugin/toast'
import {
  countedLevels,
  type Evaluation,
  evaluationWith,
  fetchStudentRecords,
  type Input,
  type Marks,
  type ObservedStudent,
  presentMarks,
  sendAndSaveRubricsRemarksAndMarks,
} from './OfflineActivityEvaluation.data'
import { observationView, type StudentList } from './OfflineActivityEvaluation.view'
import { loadOfflineActivity, refreshOfflineActivity, sendWSForUpdateRubricsData } from './rubricRequests'
import {
  type Category,
  deleteOAFromDB,
  fetchOfflineActivityRubricsData,
  readChoices,
  readLevelMarks,
  updateEvaluation,
} from './rubricTables'
import type { LevelMarks } from './runningTotal'

const isByRubrics = store.get('EvaluationType') === '1'

/** Limits the age of what is sent back unchanged, since a colleague may have changed it meanwhile. */
const EARLY_LIFE_MS = 10_000

let students: StudentList = 'loading'
let selected: ObservedStudent | undefined
/** What was entered for the selected student and is not saved. */
let input: Input | undefined
/** What the school is asked for while the teacher answers whether to save, so that the next student comes sooner. */
let early: { studentId: string; askedAt: number; marks?: Promise<Marks>; rubrics?: Promise<unknown> } | undefined
let levelMarks: LevelMarks = new Map()
let categories: readonly Category[] = []
let category: Category | undefined

page('OfflineActivityEvaluation', { header: {}, view, ready: load })

guardUnsavedInput({
  question: 'Are you sure you want to exit and save the data?',
  hasChanges: () => input !== undefined,
  save: async () => ((await networkCheck()) ? validateAndSaveOfflineActivity() : CustomMessage('No network.. No data saved')),
  discard: () => setInput(undefined),
})

async function load(): Promise<void> {
  try {
    await deleteOAFromDB()
    if (isByRubrics) {
      await loadOfflineActivity()
      await readRubrics()
    }
    await showStudents()
  } finally {
    if (students === 'loading') students = 'unavailable'
    draw(view())
  }
  void refreshStudents()
}

/** Brings what was changed elsewhere since the report was stored. Input on the page stays. */
async function refreshStudents(): Promise<void> {
  if (!(await networkCheck())) return
  if (await refreshSchedule('observation', store.get('OfflineActivityId'), { isInBackground: true })) await showStudents()
}

async function readRubrics(): Promise<void> {
  levelMarks = await readLevelMarks()
  categories = await fetchOfflineActivityRubricsData()
  category = categories.find(({ id }) => id === category?.id) ?? categories[0]
}

/** Reads the students from the tables. The selected one stays selected; with input, also if the observation no longer lists them. */
async function showStudents(): Promise<void> {
  const listed = await fetchStudentRecords(await readChoices())
  students = listed
  const student = listed.find(({ studentId }) => studentId === selected?.studentId) ?? (input ? selected : listed[0])
  if (student) select(student)
}

function select(student: ObservedStudent): void {
  selected = student
  store.set('StudentID', student.studentId)
  store.set('ScheduleUserId', student.scheduleUserId)
  draw(view())
}

async function switchStudent({ studentId }: ObservedStudent): Promise<void> {
  if (studentId === selected?.studentId) return
  if (selected && input) askEarly(selected, input)
  await confirmLeaving('Do you want save the data?')
  // Saving has read the students anew.
  const student = typeof students === 'object' && students.find(each => each.studentId === studentId)
  if (student) select(student)
}

function askEarly(student: ObservedStudent, entered: Input): void {
  const step = { isInBackground: true }
  early = { studentId: student.studentId, askedAt: performance.now() }
  if (!areMarksTyped(entered)) early.marks = presentMarks(student, step)
  if (entered.levels) early.rubrics = refreshOfflineActivity(step)
}

function takeEarly({ studentId }: ObservedStudent) {
  const isFresh = early?.studentId === studentId && performance.now() - early.askedAt < EARLY_LIFE_MS
  const taken = isFresh ? early : undefined
  early = undefined
  return taken
}

const areMarksTyped = ({ score, remarks }: Input) => score !== undefined && remarks !== undefined

function setInput(next: Input | undefined): void {
  input = next
  draw(view())
}

async function validateAndSaveOfflineActivity(): Promise<void> {
  const student = selected
  if (!student) return
  const entered = input ?? {}
  if (!validateRemarksAndScore(evaluationWith(student.saved, entered, levelMarks), student)) return
  await busyWithHeaderLocked(async () => {
    const asked = takeEarly(student)
    const askForMarks = () => presentMarks(student)
    const askForRubrics = () => refreshOfflineActivity()
    // At once, because the teacher has to wait for every request.
    const [marks, levels] = await Promise.all([
      areMarksTyped(entered) ? student.saved : (asked?.marks?.catch(askForMarks) ?? askForMarks()),
      entered.levels ? saveLevels(student, entered.levels, asked?.rubrics?.catch(askForRubrics) ?? askForRubrics()) : student.saved.levels,
    ])
    const present = { ...marks, levels }
    if (input?.before) input.before = { score: present.score, levels: countedLevels(present, input.before) }
    await sendAndSaveRubricsRemarksAndMarks(student, evaluationWith(present, input ?? {}, levelMarks))
    input = undefined
    await showStudents()
    CustomMessage(isByRubrics ? 'Rubrics/Remarks saved successfully' : 'Score/Remarks saved successfully')
  })
}

/** Sends the chosen levels, and with them the others that the school has by now. Returns those that it had before. */
async function saveLevels(student: ObservedStudent, chosen: ChosenLevels, refresh: Promise<unknown>): Promise<ChosenLevels> {
  await refresh
  await readRubrics()
  const levelsOf = await readChoices()
  const present = levelsOf(student.studentId)
  const rubrics = categories.flatMap(category => category.rubrics)
  const offered = allLevels(rubrics, chosen)
  if (offered.size < chosen.size) CustomMessage(levelNotSent(student.name))
  input = { before: { levels: present }, ...input, levels: offered }
  const levels = allLevels(rubrics, new Map([...present, ...offered]))
  await sendWSForUpdateRubricsData(student, levels)
  await updateEvaluation(student.studentId, levels, categories, levelMarks)
  return present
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
  const evaluation = selected && evaluationWith(selected.saved, input ?? {}, levelMarks)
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
        change: change => setInput({ ...input, ...change }),
        chooseLevel: (rubricId, levelId) => setInput({ ...input, levels: new Map(input?.levels).set(rubricId, levelId) }),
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
