// A slot of the timetable can hold several periods. One is shown at a time, and its keys steer every later step.
import { isLiveClassOn } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import { objProgressBar } from '../../frame/lifecycle/progressBar'
import { showAlert } from '../../plugin/dialogs'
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

interface PeriodHooks {
  /** Draws the period bar from `shown()`. */
  periodChanged(): void
  /** Starts the class on the devices of these students (none: of all), then shows the period's content. */
  startScheduleMessCon(studentIds: readonly string[]): Promise<void>
  /** Shows the period's stages and resources. */
  showSharedResources(): Promise<void>
}

export function periodSelection(periods: readonly SlotPeriod[], hooks: PeriodHooks) {
  let selected: number | undefined
  let isChanging = false

  async function showIndex(index: number): Promise<void> {
    const period = periods[index]
    if (!period) return
    isChanging = true
    selected = index
    objProgressBar.setMessage('Please wait...')
    try {
      await objProgressBar.showDuring(async () => {
        hooks.periodChanged()
        await storePeriod(period, index)
        await openPeriod(hooks)
      })
    } finally {
      isChanging = false
    }
  }

  return {
    /** Shows the period that the device has stored, or else the first. */
    async selectScheduleId(): Promise<void> {
      const { scheduleDetailId } = await readClassChannel()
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

async function storePeriod(period: SlotPeriod, index: number): Promise<void> {
  store.set('index', index)
  for (const key of PERIOD_KEYS) store.set(key, period[key])
  await storeClassChannel({ ...period, businessIdentifier: period.classSectionName })
  const channel = await readClassChannel()
  for (const key of ['scheduleDetailId', 'lessonPlanAssetId', 'clientId', 'businessIdentifier'] as const) store.set(key, channel[key])
}

function openPeriod(hooks: PeriodHooks): Promise<void> {
  if (store.get('ResSharMode') === 'Launch' && isLiveClassOn()) {
    if (store.get('socketConnectionStatus') === 'Connected') return hooks.startScheduleMessCon([])
    void showAlert('You are not connected to live class')
  }
  return hooks.showSharedResources()
}
