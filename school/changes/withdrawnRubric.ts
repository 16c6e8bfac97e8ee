import type { Change } from '../changes'
import { Refusal } from '../Refusal'
import { saveSchedule, schedulesOf } from '../schedules/scheduleStore'

/** The school takes the rubric `rubricId` out of the schedule `scheduleId`, with the levels that students had on it. */
const withdrawnRubric: Change = (school, { scheduleId, rubricId }) => {
  const schedule = schedulesOf(school).find(({ id }) => id === scheduleId)
  if (!schedule || !('hasRubrics' in schedule.item)) throw new Refusal('No schedule with rubrics has this id')
  const withdrawnRubricIds = [...(schedule.item.withdrawnRubricIds ?? []), String(rubricId)]
  const entries = schedule.entries.map(entry => ({
    ...entry,
    grades: Object.fromEntries(Object.entries(entry.grades).filter(([id]) => id !== rubricId)),
  }))
  saveSchedule(school, { ...schedule, item: { ...schedule.item, withdrawnRubricIds }, entries })
}

export default withdrawnRubric
