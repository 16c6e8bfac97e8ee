/*
 * Lists the students of one section with the state of each in the placement test. The section, the
 * test and the section's schedule are found first, since the request's schedule id can only be
 * checked against them. Each student is then matched to an entry of that schedule by student id.
 */
import { listOrBlank } from '../../assessments/assessmentFacts'
import { findPlacementTest, placementSchedule, sectionWithWireId } from '../../assigning/sectionSchedules'
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { stateOf } from '../../schedules/progress'
import { testStatus } from '../../schedules/reportElements'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText, id, idOrZero } from '../../soap/values'
import { rosterOf } from '../../world/find'

const reads = child(
  'AssignPTForIndividual',
  attributes({ className: anyText, sectionId: id, organizationId: id, assetId: id, scheduleDetailId: idOrZero }),
)

/**
 * Sent for a student who has no entry, or when the section has no schedule at all.
 */
const NOT_ASSIGNED = 3

/** Lists a section's students, each with the state of the placement test. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const { section } = sectionWithWireId(school.world, asked.sectionId)
  const assessment = findPlacementTest(school.world, asked.assetId)
  if (!assessment) throw new Refusal('The school has no placement test of this id')
  const schedule = placementSchedule(school, assessment.test, section)
  // "0" passes whether or not there is a schedule. Any other id must be that of the section's
  // schedule, so without a schedule only "0" passes.
  if (!['0', schedule?.id].includes(asked.scheduleDetailId)) throw new Refusal('The schedule is not that of the section')
  const students = rosterOf(school.world, section.id).students.map(student => {
    // The first word is the first name and the rest the last name: "A B C" gives "A" and "B C",
    // and a single word leaves the last name empty.
    const [firstName, ...otherNames] = student.name.split(' ')
    const entry = schedule?.entries.find(each => each.student.id === student.id)
    const status = schedule && entry ? testStatus[stateOf(schedule.item, entry, school.now)] : NOT_ASSIGNED
    return { userId: student.id, firstName, lastName: otherNames.join(' '), status: String(status) }
  })
  return json({ AssignIndividual: listOrBlank(students) })
})
