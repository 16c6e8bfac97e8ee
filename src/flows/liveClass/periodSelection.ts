// A slot of the timetable can hold several periods. One is shown at a time, and its keys steer every later step.
import { store } from '../../base/store/store'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { readClassChannel, storeClassChannel } from './classChannel'

const PERIOD_KEYS = [
  'ClassSectionId',
  'classSubName',
  'startEndTime',
  'chapterId',
  'chapterName',
  'LessonPlanAssetName',
  'startDate',
  'startTime',
  'endDate',
  'endTime',
  'subjectId',
  'SubjectName',
  'planClassId',
  'ScheduleUserID',
  'IsMarked',
] as const

/** A period of the slot. Most members are named after the keys into which they are copied. */
export interface SlotPeriod extends Record<(typeof PERIOD_KEYS)[number], string> {
  scheduleDetailId: string
  lessonPlanAssetId: string
  classSectionName: string
}

/** `openPeriod` runs whenever a period has been selected and its keys are written. */
export function periodSelection(periods: readonly SlotPeriod[], openPeriod: () => Promise<void>) {
  let selected: number | undefined
  let isChanging = false

  async function showIndex(index: number): Promise<void> {
    const period = periods[index]
    if (!period) return
    isChanging = true
    selected = index
    try {
      await busy(async () => {
        showBusyMessage('Please wait...')
        await storePeriod(period, index)
        await openPeriod()
      })
    } finally {
      isChanging = false
    }
  }

  return {
    /** Shows the period of the key `scheduleDetailId`, or else the first. */
    async selectScheduleId(): Promise<void> {
      const scheduleDetailId = store.get('scheduleDetailId')
      const stored = periods.findIndex(period => period.scheduleDetailId === scheduleDetailId)
      await showIndex(Math.max(stored, 0))
    },

    /** Moves to the previous or next period. Ignored until the last move has ended, or two periods would mix their keys. */
    async step(direction: -1 | 1): Promise<void> {
      if (isChanging) return
      store.set('activeStageId', 'null')
      if (selected !== undefined) await showIndex(selected + direction)
    },

    /** The selected period, and which arrows lead somewhere. */
    shown: () =>
      selected === undefined ? undefined : { period: periods[selected], hasPrevious: selected > 0, hasNext: selected < periods.length - 1 },
  }
}

export async function storePeriod(period: SlotPeriod, index: number): Promise<void> {
  store.set('index', index)
  for (const key of PERIOD_KEYS) store.set(key, period[key])
  await storeClassChannel({ ...period, businessIdentifier: period.classSectionName })
  const channel = await readClassChannel()
  for (const key of ['scheduleDetailId', 'lessonPlanAssetId', 'clientId', 'businessIdentifier'] as const) store.set(key, channel[key])
}
