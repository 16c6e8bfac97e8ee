import type { WaitingSchedule } from '../../ui/marks/reviewUploadChoices'
import type { WaitingMarks } from '../../ui/marks/waitingMarksButton'
import { ReviewUploadPopup } from './reviewUploadPopup'
import { isStorageAtRisk, waitingSchedules } from './waitingSchedules'

/**
 * Keeps the state of a page's `waitingMarksButton`. The page adds `on` to its handlers, awaits `refresh` once, and passes
 * `current()` to every drawing. After the first drawing, `redraw` is called when the button starts an upload and when any
 * upload ends; a student list reads its rows again there.
 */
export function watchWaitingMarks(redraw: () => unknown) {
  let count = 0
  let areSent = false
  let isAtRisk = false
  let isDrawn = false
  let phase: 'idle' | 'choosing' | 'uploading' = 'idle'

  function current(): WaitingMarks {
    isDrawn = true
    return { count, areSent, isStorageAtRisk: isAtRisk, isUploading: phase === 'uploading', open }
  }

  async function refresh(): Promise<void> {
    const waitingCount = countStudents(await waitingSchedules())
    areSent = !waitingCount
    if (waitingCount) {
      count = waitingCount
      isAtRisk = await isStorageAtRisk()
    }
    if (isDrawn) await redraw()
  }

  async function open(): Promise<void> {
    if (phase !== 'idle') return
    phase = 'choosing'
    try {
      await ReviewUploadPopup(() => {
        phase = 'uploading'
        void redraw()
      })
    } finally {
      phase = 'idle'
      await refresh()
    }
  }

  return { current, refresh, on: { reviewUploadEnded: refresh } }
}

/** A schedule that is stored twice is listed twice, but its students count once. */
function countStudents(schedules: readonly WaitingSchedule[]): number {
  const counts = new Map(schedules.map(({ kind, id, evaluated }) => [`${kind} ${id}`, evaluated]))
  return [...counts.values()].reduce((sum, evaluated) => sum + evaluated, 0)
}
