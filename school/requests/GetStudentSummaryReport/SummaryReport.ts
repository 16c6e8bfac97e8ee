/*
 * Answers with one student's results for a year. The request names no section, so the section is
 * taken from the roster that contains the student. It then selects the year's results, from which
 * yearSummary builds the part for this student.
 */
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { yearSummary } from '../../results/summaryElements'
import { resultsOfYear } from '../../results/yearResults'
import { classOfSection } from '../../schedules/course'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { id } from '../../soap/values'

const reads = child('StudentDetail', attributes({ UserId: id, ClassId: id, YearId: id }))

/** Returns one student's year, by assessment and subject. `UserId` is the student's. */
export default handler({ reads }, ({ UserId, ClassId, YearId }, school) => {
  const roster = school.world.rosters.find(({ students }) => students.some(student => student.id === UserId))
  // A student in no roster and one in another class get the same refusal. The roster must be
  // tested first, because classOfSection needs its section id.
  if (!roster || classOfSection(school.world, roster.sectionId).id !== ClassId) throw new Refusal('The class has no student of this id')
  const { year, assessments } = resultsOfYear(school, roster.sectionId, YearId)
  return zip(yearSummary(year, assessments, UserId))
})
