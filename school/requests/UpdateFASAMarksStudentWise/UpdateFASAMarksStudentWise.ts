import { hasQuestionMarks, outcome, paperEntry } from '../../assessments/paperMarks'
import { handler } from '../../handler'
import { maximumOf } from '../../schedules/progress'
import { changeEntry } from '../../schedules/scheduleStore'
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

/** Saves all totals or none. A total that comes from marks by question changes only if those are cleared. */
export default handler({ reads, isZipRequired: 0 }, ({ children }, school) => {
  const entryOf = (total: ReturnType<typeof readsTotal>) => paperEntry(school, total.scheduleUserId, total.userId)
  const isAccepted = children.every(
    total =>
      !school.refusedEntries.includes(total.scheduleUserId) && Number(total.obtainedScore) <= maximumOf(entryOf(total).schedule.item),
  )
  for (const total of isAccepted ? children : []) {
    const found = entryOf(total)
    const isLocked = hasQuestionMarks(found.entry) && total.isClearQuestionWiseScore === '0'
    if (!isLocked) changeEntry(school, found, { marks: Number(total.obtainedScore), questionMarks: {} })
  }
  return outcome(isAccepted)
})
