import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { saveSchedule, schedulesOf } from '../schedules/scheduleStore'

/** A colleague sets the instant `publishedOn`, in milliseconds, at which the report of the schedule `scheduleId` is published. */
const publishDate: Change = (school, { scheduleId, publishedOn }) => {
  const schedule = schedulesOf(school).find(({ id }) => id === String(scheduleId))
  if (!schedule) throw new Refusal('No schedule has this scheduleId')
  saveSchedule(school, { ...schedule, publishedOn: Number(publishedOn) })
}

export default publishDate
