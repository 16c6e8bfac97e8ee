import { type ChosenLevels, levelNotSent, levelsToSend, NOT_GRADED } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { loadWorkSchedule, type WorkSchedule, workDate } from '../../../flows/evaluation/workStudents'
import { uploadSavedMarks } from '../../../flows/marks/saveMarks'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { refreshInBackground } from '../../../frame/lifecycle/refreshInBackground'
import { goBackInHistory } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { confirmLeaving, guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import type { UploadOutcome } from '../../../plugin/reviewUploader'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import {
  fetchRubricsFromDb,
  fillRubricsDataFromService,
  type Grading,
  presentGrading,
  sendWSForUpdateRubrics,
  updateRubricsToDb,
} from './Rubrics.data'
import { rubricsView } from './Rubrics.view'

let schedule: WorkSchedule | undefined
/** As loaded or last saved. */
let grading: Grading | undefined
let hasLoadEnded = false
/** The levels that the teacher has tapped since the last save. Others may change at the school meanwhile. */
let altered: ChosenLevels = new Map()
let isSaveRefused = false

page('Rubrics', { header: { sync: () => busy(refresh) }, view, ready: () => load(findRubrics) })

guardUnsavedInput({
  question: 'Do you wish to save Grade(s)?',
  hasChanges: () => altered.size > 0 || isSaveRefused,
  // Of the levels that the school refuses, only those of a downloaded schedule are stored.
  hasRefusedValues: () => altered.size === 0 && isSaveRefused,
  save: sendselectedRubric,
  discard: () => show(new Map()),
})

function view() {
  return rubricsView({
    item: `${store.get('ScType')} : ${store.get('AssetName')}`,
    studentName: store.get('StudentName'),
    start: workDate(schedule?.start ?? null),
    end: workDate(schedule?.end ?? null),
    rubrics: grading?.rubrics ?? (hasLoadEnded ? 'unavailable' : 'loading'),
    chosen: shownLevels(),
    choose: (rubricId, levelId) => show(new Map(altered).set(rubricId, levelId)),
    retry: () => busy(() => load(findRubrics)),
    save: () => sendselectedRubric().then(() => busy(goBackInHistory)),
    exit: () => busy(goBackInHistory),
  })
}

const shownLevels = (): ChosenLevels => new Map([...(grading?.chosen ?? []), ...altered])

function show(levels: ChosenLevels): void {
  altered = levels
  isSaveRefused = false
  draw(view())
}

/** Shows downloaded rubrics at once, and with a network the levels that the school has by now. */
async function findRubrics(scheduleId: string): Promise<Grading> {
  const stored = await fetchRubricsFromDb(scheduleId)
  if (!stored) return fillRubricsDataFromService(scheduleId)
  refreshInBackground(() => showSchoolLevels(scheduleId))
  return stored
}

async function showSchoolLevels(scheduleId: string): Promise<void> {
  grading = await fillRubricsDataFromService(scheduleId, { isInBackground: true })
  draw(view())
}

async function load(read: (scheduleId: string) => Promise<Grading>): Promise<void> {
  try {
    schedule = await loadWorkSchedule(store.get('ScType') === 'Assignment' ? 'assignment' : 'labActivity')
    grading = await read(schedule.id)
  } finally {
    hasLoadEnded = true
    draw(view())
  }
}

async function refresh(): Promise<void> {
  await requireNetwork()
  await confirmLeaving()
  await load(fillRubricsDataFromService)
}

/** Saves the tapped levels. Rejects after a toast unless the school has them or they wait on the device. */
async function sendselectedRubric(): Promise<void> {
  if (!schedule || !grading || !shownLevels().size) throw toastedFailure('Please edit before saving data')
  const { id } = schedule
  const { mode } = grading
  const outcome = await busyWithHeaderLocked(() => (mode === 'online' ? sendWithOthers() : storeAndUpload(id, altered)))
  // Stored levels stay, whatever the school has answered.
  if (mode === 'downloaded' || outcome === 'accepted') {
    grading = { ...grading, chosen: shownLevels() }
    show(new Map())
  }
  if (outcome === 'refused') {
    isSaveRefused = mode === 'downloaded'
    throw toastedFailure(NOT_GRADED)
  }
  if (outcome === 'withdrawn') return
  CustomMessage(`Assignment graded successfully${outcome === 'waiting' ? '. Saved on this device, to be sent later.' : ''}`)
}

/** Sends the tapped levels together with those that the school has by now, and names the student if it no longer offers a tapped one. */
async function sendWithOthers(): Promise<UploadOutcome> {
  if (!grading || !altered.size) return 'accepted'
  grading = await presentGrading(grading)
  const { sent, offered, withdrawn } = levelsToSend(grading, altered)
  if (withdrawn.length) {
    CustomMessage(levelNotSent(store.get('StudentName')))
    show(offered)
  }
  return offered.size ? sendWSForUpdateRubrics(sent) : 'refused'
}

async function storeAndUpload(scheduleId: string, levels: ChosenLevels): Promise<UploadOutcome | 'withdrawn'> {
  const waiting = await updateRubricsToDb(scheduleId, levels)
  const [outcome = 'waiting'] = await uploadSavedMarks([store.get('ScheduleUserId')])
  if (outcome !== 'accepted' || !waiting.size) return outcome
  // The uploader has deleted what the school no longer offers, and has said so.
  const stored = await fetchRubricsFromDb(scheduleId)
  return [...waiting].some(([rubricId, levelId]) => stored?.chosen.get(rubricId) === levelId) ? outcome : 'withdrawn'
}
