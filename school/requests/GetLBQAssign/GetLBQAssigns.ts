/*
 * Assigns a test to one or more sections, either to all their students or to those picked by
 * userIds. The asset id is sought among the quizzes first and then among the placement tests. A
 * quiz gets new schedules where students lack it, whereas a placement test extends the schedule
 * that a section already has. Both ways use termsOf for teacher and period and recipientsOf for
 * the students of each section.
 */
import { allHave, periodBetween, studentsOf } from '../../assigning/recipients'
import { findPlacementTest, placementSchedule, sectionWithWireId } from '../../assigning/sectionSchedules'
import { handler, type School } from '../../handler'
import { Refusal } from '../../Refusal'
import { addSchedule, setStudents } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { json, status } from '../../soap/replies'
import { id, idList, idListOrNothing, idOrZero, scheduleTime } from '../../soap/values'
import { rosterOf, teacherOf } from '../../world/find'
import { assessmentItem, quizItem } from '../../world/items'
import type { Assessment, Quiz } from '../../world/types/assessmentTypes'
import type { World } from '../../world/world'

const reads = child(
  'GetLBQAssign',
  attributes({
    createdBy: id,
    testAssetId: id,
    startDate: scheduleTime,
    endDate: scheduleTime,
    classIds: idList,
    sectionIds: idList,
    userIds: idListOrNothing,
    scheduleDetailId: idOrZero,
  }),
)

type Asked = ReturnType<typeof reads>

/** Schedules a quiz or a placement test. The outcome of a quiz stands in the JSON, that of a placement test in the status. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const quiz = school.world.quizzes.find(({ test }) => test.id === asked.testAssetId)
  if (quiz) return json({ statusCode: assignQuiz(quiz, asked, school) ? 'S001' : 'S003' })
  const placementTest = findPlacementTest(school.world, asked.testAssetId)
  if (!placementTest) throw new Refusal('The school has no quiz or placement test of this id')
  return assignPlacementTest(placementTest, asked, school) ? json({ statusCode: 'S001' }) : status('S003', 'Already assigned')
})

/** Returns whether any section got a schedule. */
function assignQuiz(quiz: Quiz, asked: Asked, school: School): boolean {
  const about = { item: quizItem(quiz), ...termsOf(asked, school.world) }
  // A section drops out only if allHave holds for all its chosen students. If one of them lacks
  // the quiz, the new schedule goes to all the chosen ones. The list is complete before the first
  // schedule is added, so the additions cannot influence the check.
  const lacking = recipientsOf(asked, school.world).filter(({ students }) => !allHave(school, about.item, students, about))
  for (const { section, students } of lacking) addSchedule(school, { ...about, sectionId: section.id }, students)
  return lacking.length > 0
}

/** Students join their section's schedule if it has one. Returns whether anybody was new. */
function assignPlacementTest(assessment: Assessment, asked: Asked, school: School): boolean {
  const about = { item: assessmentItem(assessment), ...termsOf(asked, school.world) }
  let isAnybodyNew = false
  for (const { section, students } of recipientsOf(asked, school.world)) {
    const schedule = placementSchedule(school, assessment.test, section)
    // Applies only when students were picked. If the section's schedule has the id '52', then '0'
    // and '52' pass and '53' is refused. If the section has no schedule, only '0' passes.
    if (asked.userIds && !['0', schedule?.id].includes(asked.scheduleDetailId)) throw new Refusal('The schedule is not that of the section')
    const earlier = schedule?.entries.map(({ student }) => student) ?? []
    // setStudents is given the students already on the schedule together with the chosen ones, not
    // just the additions.
    const { entries } = schedule
      ? setStudents(school, schedule, [...earlier, ...students])
      : addSchedule(school, { ...about, sectionId: section.id }, students)
    // Growth in the number of entries is the sign of a new student: 20 before and 21 after means
    // that somebody joined. Once true, the value stays true for the remaining sections.
    isAnybodyNew ||= entries.length > earlier.length
  }
  return isAnybodyNew
}

// Without a plan, these schedules are in no subject's reports.
const termsOf = ({ createdBy, startDate, endDate }: Asked, world: World) => ({
  teacherId: teacherOf(world, createdBy).id,
  planId: '',
  ...periodBetween(startDate, endDate),
})

/**
 * The two id lists run in parallel, so the class at each position must be the one that owns the
 * section at that position. With classIds '7,7,8' and sectionIds '71,72,81', section 81 has to
 * belong to class 8. Without userIds the section's whole roster is taken.
 */
const recipientsOf = ({ classIds, sectionIds, userIds }: Asked, world: World) =>
  sectionIds.split(',').map((wireId, index) => {
    const { schoolClass, section } = sectionWithWireId(world, wireId)
    if (schoolClass.id !== classIds.split(',')[index]) throw new Refusal('The class has no section of this id')
    return { section, students: userIds ? studentsOf(world, section.id, userIds) : rosterOf(world, section.id).students }
  })
