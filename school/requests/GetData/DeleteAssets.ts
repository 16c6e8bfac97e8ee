/*
 * Withdraws one schedule of a test, assignment, lab activity or lesson and reports whether it is
 * now withdrawn. The withdrawal must come before the status is read, because the status is taken
 * from the store and not from what this request did.
 */
import { requestedSchedule, scheduleValues } from '../../assigning/requestedSchedule'
import { handler } from '../../handler'
import { hasHandedIn } from '../../schedules/progress'
import { isWithdrawn, withdrawSchedule } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { exactly } from '../../soap/values'
import { xml } from '../../soap/xml'
import type { Schedule, ScheduleKind } from '../../world/types/scheduleTypes'

/**
 * The keys are also the only types that the request may name, so a new kind needs just an entry
 * here.
 */
const kinds: Record<string, ScheduleKind> = { Test: 'test', Assignment: 'assignment', LabActivity: 'labActivity', Lesson: 'lesson' }

const reads = child('DeleteAsset', attributes({ Type: exactly(...Object.keys(kinds)), ...scheduleValues }))

/** Withdraws a schedule unless a student has handed in. A repeated request succeeds too, since its first reply may have been lost. */
export default handler({ reads }, (asked, school) => {
  const { course, schedule } = requestedSchedule(school, asked, kinds[asked.Type])
  // One student's submission is enough to keep the schedule. The reply then says E001.
  if (schedule && !hasSubmissions(schedule, school.now)) withdrawSchedule(school, schedule)
  const status = isWithdrawn(school, asked.ScheduleId) ? 'S001' : 'E001'
  return zip(xml`<ClassSection id="${course.sectionId}"><Subject id="${course.subjectId}">
    <DeleteAssets><DeleteAsset ScheduleId="${asked.ScheduleId}" Status="${status}"/></DeleteAssets>
  </Subject></ClassSection>`)
})

/**
 * A schedule without entries has no submissions and can be withdrawn.
 */
const hasSubmissions = ({ item, entries }: Schedule, now: number) => entries.some(entry => hasHandedIn(item, entry, now))
