/*
 * Lets a teacher evaluate the students of one observation, by a typed score or by levels of
 * rubrics, and saves the result at the school and on the device. The state lives in module
 * variables: the students as last read from the tables, the selected one, and the input laid over
 * that student's saved values. Changes to the input redraw the page, and the evaluation is worked
 * out anew for each drawing. A save validates, asks what the school has by now, sends levels
 * before marks, and then reads the students again.
 */
import { marksProblem, remarksProblem } from '../../../base/marks/marksAndRemarks'
import { observationScoreRule } from '../../../base/marks/marksRules'
import { observationRemarksRule } from '../../../base/marks/remarksRules'
import { type ChosenLevels, levelNotSent, levelsToSend } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { refreshSchedule } from '../../../flows/reports/refreshSchedule'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { refreshInBackground } from '../../../frame/lifecycle/refreshInBackground'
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
  type ObservedStudent,
  sendAndSaveRubricsRemarksAndMarks,
} from './OfflineActivityEvaluation.data'
import { observationView, type StudentList } from './OfflineActivityEvaluation.view'
import { askEarly, presentEvaluation } from './presentEvaluation'
import { loadOfflineActivity, sendWSForUpdateRubricsData, storeOfflineActivity } from './rubricRequests'
import {
  type Category,
  deleteOAFromDB,
  fetchOfflineActivityRubricsData,
  readChoices,
  readLevelMarks,
  updateEvaluation,
} from './rubricTables'
import type { LevelMarks } from './runningTotal'

/**
 * Read once as the module loads, so the store must hold the type before that.
 */
const isByRubrics = store.get('EvaluationType') === '1'

let students: StudentList = 'loading'
/**
 * An object from the latest list. The cards compare by identity, so it has to be replaced whenever
 * the list is read again.
 */
let selected: ObservedStudent | undefined
/** What was entered for the selected student and is not saved. */
let input: Input | undefined
/**
 * Stays empty when a score is typed.
 */
let levelMarks: LevelMarks = new Map()
let categories: readonly Category[] = []
let category: Category | undefined

page('OfflineActivityEvaluation', { header: {}, view, ready: load })

guardUnsavedInput({
  question: 'Are you sure you want to exit and save the data?',
  // Typing the old value back still counts as a change, because the input object remains.
  hasChanges: () => input !== undefined,
  save: async () => ((await networkCheck()) ? validateAndSaveOfflineActivity() : CustomMessage('No network.. No data saved')),
  discard: () => setInput(undefined),
})

/**
 * The rubrics come before the students, whose first drawing already needs the marks of the levels.
 * A failure leaves 'unavailable', which offers a retry, and its error goes on to the caller, so
 * the background refresh does not start.
 */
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
  refreshInBackground(refreshStudents)
}

/** Brings what was changed elsewhere since the report was stored. Input on the page stays. */
async function refreshStudents(): Promise<void> {
  if (await refreshSchedule('observation', store.get('OfflineActivityId'), { isInBackground: true })) await showStudents()
}

/**
 * The categories are new objects after each reading, so the chosen one is found again by its id.
 * If it is gone, the first takes its place.
 */
async function readRubrics(): Promise<void> {
  levelMarks = await readLevelMarks()
  categories = await fetchOfflineActivityRubricsData()
  category = categories.find(({ id }) => id === category?.id) ?? categories[0]
}

/** Reads the students from the tables. The selected one stays selected; with input, also if the observation no longer lists them. */
async function showStudents(): Promise<void> {
  const listed = await fetchStudentRecords(await readChoices())
  students = listed
  // If the selected student is missing from the list, unsaved input keeps the form on that
  // student. Without input the first one listed is selected, and with an empty list nobody is.
  const student = listed.find(({ studentId }) => studentId === selected?.studentId) ?? (input ? selected : listed[0])
  if (student) select(student)
}

/**
 * Leaves `input` alone, so a caller that changes to another student must have it saved or
 * discarded first.
 */
function select(student: ObservedStudent): void {
  selected = student
  store.set('StudentID', student.studentId)
  store.set('ScheduleUserId', student.scheduleUserId)
  draw(view())
}

async function switchStudent({ studentId }: ObservedStudent): Promise<void> {
  if (studentId === selected?.studentId) return
  // Must come before the question, and pass this very object, since the early answer is later
  // matched by identity.
  if (selected && input) askEarly(selected, input)
  await confirmLeaving('Do you want save the data?')
  // Saving has read the students anew.
  const student = typeof students === 'object' && students.find(each => each.studentId === studentId)
  if (student) select(student)
}

function setInput(next: Input | undefined): void {
  input = next
  draw(view())
}

async function validateAndSaveOfflineActivity(): Promise<void> {
  const student = selected
  if (!student) return
  const entered = input ?? {}
  // Checks the input against the saved values, before anything is requested.
  if (!validateRemarksAndScore(evaluationWith(student.saved, entered, levelMarks), student)) return
  await busyWithHeaderLocked(async () => {
    // Must precede the sending of levels, so that the score fetched is one from before them.
    const { marks, rubrics } = await presentEvaluation(student, entered)
    if (rubrics) await storeOfflineActivity(rubrics, student.studentId)
    const levels = entered.levels ? await saveLevels(student, entered.levels, marks.levels) : student.saved.levels
    const present = { ...marks, levels }
    // If the answer is lost, the school may have the new score or not. The next save tells by the score that it had.
    if (input?.before) input.before = { score: present.score, levels: countedLevels(present, input.before) }
    // Uses `input` and not `entered`, because `saveLevels` may have removed withdrawn levels from
    // it.
    await sendAndSaveRubricsRemarksAndMarks(student, evaluationWith(present, input ?? {}, levelMarks))
    // Reached only after sending has succeeded, so a failed save keeps the input. It must be
    // cleared before the students are shown, or it would be laid over the new values.
    input = undefined
    await showStudents()
    CustomMessage(isByRubrics ? 'Rubrics/Remarks saved successfully' : 'Score/Remarks saved successfully')
  })
}

/**
 * Sends the chosen levels, and with them the others that the school has by now. Returns those that the score counts: the ones that the
 * school had before, unless `counted` names those of an older score.
 */
async function saveLevels(student: ObservedStudent, chosen: ChosenLevels, counted?: ChosenLevels): Promise<ChosenLevels> {
  await readRubrics()
  const levelsOf = await readChoices()
  const present = levelsOf(student.studentId)
  const rubrics = categories.flatMap(category => category.rubrics)
  const { sent, offered, withdrawn } = levelsToSend({ rubrics, chosen: present }, chosen)
  if (withdrawn.length) CustomMessage(levelNotSent(student.name))
  const before = counted ?? present
  // Set before sending, so that it survives a failure. An existing `before` wins through the
  // spread, as it describes the score before the first attempt. The offered levels come last and
  // replace the chosen ones.
  input = { before: { levels: before }, ...input, levels: offered }
  await sendWSForUpdateRubricsData(student, sent)
  // The tables follow only once the school has taken the levels.
  await updateEvaluation(student.studentId, sent, categories, levelMarks)
  return before
}

/** Shows a toast for each problem, and returns true if there is none. */
function validateRemarksAndScore({ score, remarks }: Evaluation, { maximum, saved }: ObservedStudent): boolean {
  // A total of levels is calculated, so there is no typed score to check.
  const ofScore = isByRubrics ? undefined : marksProblem(observationScoreRule, score, maximum)
  // Unchanged remarks pass even if they break the rule, but empty ones are checked every time.
  const ofRemarks = remarks && remarks === saved.remarks ? undefined : remarksProblem(observationRemarksRule, remarks)
  const problems = [ofScore, ofRemarks].filter(problem => problem !== undefined)
  for (const problem of problems) CustomMessage(problem)
  return problems.length === 0
}

async function exit(): Promise<void> {
  await confirmLeaving()
  // Waits for the question, since a save still needs these tables.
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
        // Copies the map, so that each choice makes a new input and leaves the old one unchanged.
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
