/*
 * Answers with the details of one term test: its type, syllabus and period and, by section, when
 * it is assigned, how far it is evaluated and who assigned it. The assessment is picked from what
 * assessmentsOf finds for the request. The texts by section all come from the same schedules
 * through bySection, each with its own function.
 */
import { assessmentsOf, bySection, evaluatedShare, periodOf, schedulesOfTest } from '../../assessments/assessmentFacts'
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child(
  'GetTermTestInfo',
  attributes({ userId: id, assetId: id, assessmentId: id, planClassId: exactly(''), classId: id, organizationId: id, yearId: id }),
)

/** The details of a formative or summative assessment. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const { world, now } = school
  teacherOf(world, asked.userId)
  // Both ids have to match, so an assessment id combined with the asset id of another test finds
  // nothing.
  const assessment = assessmentsOf(school, asked).find(each => each.id === asked.assessmentId && each.test.id === asked.assetId)
  if (!assessment || assessment.kind === 'placement') throw new Refusal('The class has no such term test in this year')
  if (!assessment.details) return json({ termTestInfo: ' ' })
  const schedules = schedulesOfTest(school, assessment.test)
  // Each syllabus title is followed by a dollar sign, the last one included: 'Light' and 'Sound'
  // become 'Light$Sound$'.
  const details = {
    termTestType: assessment.typeName,
    syllabusCovered: assessment.details.syllabus.map(title => `${title}$`).join(''),
    assessmentPeriod: assessment.details.period,
    assignedPeriod: bySection(world, schedules, periodOf),
    evaluationStatus: bySection(world, schedules, schedule => evaluatedShare(schedule, now)),
    assignedByDetails: bySection(world, schedules, ({ teacherId }) => {
      const { firstName, lastName } = teacherOf(world, teacherId)
      return `${firstName} ${lastName}`
    }),
  }
  return json({ termTestInfo: [details] })
})
