/*
 * Answers with four lists about one class: its placement tests, its formative and its summative
 * tests, and further facts about the placement tests. All four are cut from the result of one
 * assessmentsOf call. Term tests must also match the requested subject, which placement tests
 * ignore. Each entry is built from the schedules of its own test, and placementEntry and termEntry
 * both start from the fields of identity.
 */
import {
  assessmentsOf,
  bySection,
  dayOf,
  flag,
  listOrBlank,
  periodOf,
  schedulesOfTest,
  submittedShare,
  totalScoreOf,
} from '../../assessments/assessmentFacts'
import { handler, type School } from '../../handler'
import { sortableTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { id, wholeNumber } from '../../soap/values'
import { teacherOf } from '../../world/find'
import type { Assessment, TermTest } from '../../world/types/assessmentTypes'

const reads = child(
  'GetPlacementTestListForTeacher',
  attributes({ userId: id, organizationId: id, yearId: id, classId: id, subjectId: wholeNumber }),
)

/** Lists a class's placement test, and its formative and summative assessments in one subject. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const teacher = teacherOf(school.world, asked.userId)
  const assessments = assessmentsOf(school, asked)
  const placementTests = assessments.filter(({ kind }) => kind === 'placement')
  const termTests = (kind: TermTest['kind']) =>
    assessments.filter(each => each.kind === kind && each.subjectId === asked.subjectId).map(each => termEntry(each, teacher.id, school))
  return json({
    PlacementTestForTeacher: listOrBlank(placementTests.map(each => placementEntry(each, school))),
    formativeAssessmentList: listOrBlank(termTests('formative')),
    summativeAssessmentList: listOrBlank(termTests('summative')),
    AssessmentInfo: listOrBlank(placementTests.map(each => placementInformation(each, school))),
  })
})

const identity = ({ id, test, classId }: Assessment, { world }: School) => ({
  assessmentId: Number(id),
  assetId: Number(test.id),
  testName: test.title,
  classId: Number(classId),
  className: world.classes.find(each => each.id === classId)?.name,
})

function placementEntry(assessment: Assessment, school: School) {
  // Only the last schedule in the list supplies the id and the times. Without any schedule the id
  // is 0 and the three flags are those of a missing instant.
  const schedule = schedulesOfTest(school, assessment.test).at(-1)
  // A missing instant counts as not passed, and the present moment counts as passed. With now at
  // 1000, a start of 1000 has passed and one of 1001 has not.
  const hasPassed = (instant: number | undefined) => flag(instant !== undefined && instant <= school.now)
  return {
    ...identity(assessment, school),
    scheduleDetailId: Number(schedule?.id ?? 0),
    startDate: sortableTime(schedule?.start),
    endDate: sortableTime(schedule?.end),
    isTestStarted: hasPassed(schedule?.start),
    isTestEnded: hasPassed(schedule?.end),
    isPublished: hasPassed(schedule?.publishedOn),
  }
}

function termEntry(assessment: Assessment, teacherId: string, school: School) {
  const schedules = schedulesOfTest(school, assessment.test)
  // isScheduled looks only at schedules by the asking teacher, isAssessmentScheduled at those by
  // anyone. If only a colleague has scheduled the test, the first flag is off and the second is
  // on.
  return {
    ...identity(assessment, school),
    duration: String(assessment.test.minutes),
    noOfQuestions: assessment.test.questions.length,
    isScheduled: flag(schedules.some(schedule => schedule.teacherId === teacherId)),
    isAssessmentScheduled: flag(schedules.length > 0),
  }
}

/**
 * Covers all schedules of the test, section by section, where placementEntry uses only the last.
 * The result carries no assessment id, but it stands at the same position as its counterpart in
 * PlacementTestForTeacher, because both lists map the same array. A publication day in the future
 * is already shown here, while isPublished is still off.
 */
function placementInformation({ test }: Assessment, school: School) {
  const schedules = schedulesOfTest(school, test)
  return {
    noOfQuestions: String(test.questions.length),
    totalScore: String(totalScoreOf(test)),
    scheduleInfo: bySection(school.world, schedules, periodOf),
    schedulePublish: bySection(school.world, schedules, ({ publishedOn }) => (publishedOn ? dayOf(publishedOn) : 'not published')),
    scheduleCompletion: bySection(school.world, schedules, schedule => submittedShare(schedule, school.now)),
  }
}
