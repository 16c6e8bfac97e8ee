/*
 * Answers with the sections of one class that the asking teacher teaches, each joined with its
 * schedule of the placement test. The handler finds the teacher, the test and the class in turn,
 * then makes one flat row for each matching section. The schedule part of a row comes from
 * `scheduleFields`, which also serves sections that have no schedule: a missing publishing time
 * counts as Infinity there, so such a section is never reported as published.
 */
import { assessmentsOf, flag, listOrBlank } from '../../assessments/assessmentFacts'
import { placementSchedule, wireIdOf } from '../../assigning/sectionSchedules'
import { handler } from '../../handler'
import { sortableTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id } from '../../soap/values'
import { teacherOf } from '../../world/find'
import type { Schedule } from '../../world/types/scheduleTypes'

const reads = child('AssignPTForClass', attributes({ userId: id, organizationId: id, yearId: id, classId: id }))

/** Lists the teacher's sections of a class, each with its schedule of that year's placement test. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const teacher = teacherOf(school.world, asked.userId)
  const test = assessmentsOf(school, asked).find(({ kind }) => kind === 'placement')?.test
  const schoolClass = school.world.classes.find(each => each.id === asked.classId)
  // A missing test or class gives an empty listing in the usual shape, not a refusal.
  if (!test || !schoolClass) return json({ AssignClass: listOrBlank([]) })
  // A teacher's sections are held as joined names: section "A" of class "VII" is kept if the
  // teacher has "VII-A".
  const sections = schoolClass.sections
    .filter(({ name }) => teacher.sections.includes(`${schoolClass.name}-${name}`))
    .map(section => ({
      classId: schoolClass.id,
      className: schoolClass.name,
      sectionId: wireIdOf(section),
      sectionName: section.name,
      ...scheduleFields(placementSchedule(school, test, section), school.now),
    }))
  return json({ AssignClass: listOrBlank(sections) })
})

/** A blank stands for none. */
const scheduleFields = (schedule: Schedule | undefined, now: number) => ({
  scheduleDetailId: schedule?.id ?? ' ',
  isScheduled: flag(schedule !== undefined),
  isPublished: flag((schedule?.publishedOn ?? Infinity) <= now),
  publishDate: sortableTime(schedule?.publishedOn) || ' ',
  scheduleEndDate: sortableTime(schedule?.end) || ' ',
})
