import { type ChosenLevels, NOT_GRADED } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { loadWorkSchedule, type WorkSchedule, workDate } from '../../../flows/evaluation/workStudents'
import { uploadSavedMarks } from '../../../flows/marks/saveMarks'
import { busy, busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { confirmLeaving, guardUnsavedInput } from '../../../frame/navigation/unsavedInput'
import type { UploadOutcome } from '../../../plugin/reviewUploader'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { fetchRubricsFromDb, fillRubricsDataFromService, type Grading, sendWSForUpdateRubrics, updateRubricsToDb } from './Rubrics.data'
import { rubricsView } from './Rubrics.view'

let schedule: WorkSchedule | undefined
/** As loaded or last saved. */
let grading: Grading | undefined
let hasLoadEnded = false
/** The levels on the page, from the first tap until they are saved or discarded. */
let altered: ChosenLevels | undefined

page('Rubrics', { header: { sync: () => busy(refresh) }, view, ready: () => load(findRubrics) })

guardUnsavedInput({
  question: 'Do you wish to save Grade(s)?',
  hasChanges: () => altered !== undefined,
  // Of the levels that the school refuses, only those of a downloaded schedule are stored.
  hasRefusedValues: () => altered === grading?.chosen,
  save: sendselectedRubric,
  discard: () => show(undefined),
})

function view() {
  return rubricsView({
    item: `${store.get('ScType')} : ${store.get('AssetName')}`,
    studentName: store.get('StudentName'),
    start: workDate(schedule?.start ?? null),
    end: workDate(schedule?.end ?? null),
    rubrics: grading?.rubrics ?? (hasLoadEnded ? 'unavailable' : 'loading'),
    chosen: shownLevels(),
    choose: (rubricId, levelId) => show(new Map(shownLevels()).set(rubricId, levelId)),
    retry: () => busy(() => load(findRubrics)),
    save: () => sendselectedRubric().then(() => busy(goBackInHistory)),
    exit: () => busy(goBackInHistory),
  })
}

const shownLevels = (): ChosenLevels => altered ?? grading?.chosen ?? new Map()

function show(levels: ChosenLevels | undefined): void {
  altered = levels
  draw(view())
}

const findRubrics = async (scheduleId: string) => (await fetchRubricsFromDb(scheduleId)) ?? fillRubricsDataFromService(scheduleId)

async function load(read: (scheduleId: string) => Promise<Grading>): Promise<void> {
  try {
    schedule = await loadWorkSchedule(store.get('ScType') === 'Assignment' ? 'assignment' : 'labActivity')
    grading = await read(schedule.id)
  } finally {
    hasLoadEnded = true
    show(altered)
  }
}

async function refresh(): Promise<void> {
  await requireNetwork()
  await confirmLeaving()
  await load(fillRubricsDataFromService)
}

/** Saves the chosen levels. Rejects after a toast unless the school has them or they wait on the device. */
async function sendselectedRubric(): Promise<void> {
  const levels = shownLevels()
  if (!schedule || !grading || !levels.size) throw toastedFailure('Please edit before saving data')
  const { id } = schedule
  const { rubrics, mode } = grading
  const inPageOrder = new Map(rubrics.flatMap(rubric => [...levels].filter(([rubricId]) => rubricId === rubric.id)))
  const outcome = await busyWithHeaderLocked(() =>
    mode === 'online' ? sendWSForUpdateRubrics(inPageOrder) : storeAndUpload(id, inPageOrder),
  )
  // Stored levels stay, whatever the school has answered.
  if (mode === 'downloaded' || outcome === 'accepted') grading = { ...grading, chosen: levels }
  if (outcome === 'refused') throw toastedFailure(NOT_GRADED)
  show(undefined)
  CustomMessage(`Assignment graded successfully${outcome === 'waiting' ? '. Saved on this device, to be sent later.' : ''}`)
}

async function storeAndUpload(scheduleId: string, levels: ChosenLevels): Promise<UploadOutcome> {
  await updateRubricsToDb(scheduleId, levels)
  const [outcome = 'waiting'] = await uploadSavedMarks([store.get('ScheduleUserId')])
  return outcome
}
