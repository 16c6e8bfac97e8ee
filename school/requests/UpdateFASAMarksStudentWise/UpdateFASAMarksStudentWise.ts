import { hasQuestionMarks, outcome, paperEntry } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { maximumOf } from '../../schedules/progress'
import { saveSchedule } from '../../schedules/scheduleStore'
import { attributes, attributesAndAnyChildren } from '../../soap/readers'
import { decimal, exactly, id, wholeNumber } from '../../soap/values'

const readsTotal = attributes({
  scheduleDetailId: id,
  scheduleUserId: id,
  maxScore: wholeNumber,
  obtainedScore: decimal,
  userId: id,
  isClearQuestionWiseScore: exactly('0', '1'),
  teacherId: id,
})
const reads = attributesAndAnyChildren({}, 'UpdateFASAMarksStudentWise', readsTotal)

/**
 * Saves all totals of a section or none. A student who is left out has no marks from then on. A total that comes from marks by question
 * changes only if those are cleared.
 */
export default handler({ reads, isZipRequired: 0 }, ({ children }, school) => {
  const totals = children.map(total => ({ ...total, schedule: paperEntry(school, total.scheduleUserId, total.userId).schedule }))
  const isAccepted = totals.every(
    ({ scheduleUserId, obtainedScore, schedule }) =>
      !school.refusedEntries.includes(scheduleUserId) && Number(obtainedScore) <= maximumOf(schedule.item),
  )
  if (!isAccepted) return outcome(false)
  for (const schedule of new Set(totals.map(total => total.schedule))) {
    const entries = schedule.entries.map(entry => {
      const total = totals.find(({ scheduleUserId }) => scheduleUserId === entry.id)
      const isLocked = total?.isClearQuestionWiseScore === '0' && hasQuestionMarks(entry)
      return isLocked ? entry : { ...entry, marks: total && Number(total.obtainedScore), questionMarks: {} }
    })
    saveSchedule(school, { ...schedule, entries })
  }
  return outcome(true)
})
