/*
 * Lists one author's quizzes as JSON, each joined with its subject and the state of its schedules.
 * quizEntry fetches the schedules of a quiz's test once and takes the status, dates and section
 * names from them, while subjectOf searches the classes for the plan that holds the quiz's
 * chapter.
 */
import { flag, schedulesOfTest, sectionNameOf, totalScoreOf } from '../../assessments/assessmentFacts'
import { handler, type School } from '../../handler'
import { sortableTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { teacherOf } from '../../world/find'
import type { Quiz } from '../../world/types/assessmentTypes'
import type { World } from '../../world/world'

const reads = child('GetAllLBQAssessment', attributes({ organizationId: id, authorID: id, planClassId: exactly('0') }))

/** Lists the leaderboard quizzes that a teacher has written. */
export default handler({ reads, isZipRequired: 0 }, ({ authorID }, school) => {
  const author = teacherOf(school.world, authorID)
  const entries = school.world.quizzes.filter(({ authorId }) => authorId === author.id).map(quiz => quizEntry(quiz, school))
  return json({ LBQAssessments: entries.length ? entries : '' })
})

function quizEntry({ id, test, chapterId, reward }: Quiz, school: School) {
  const schedules = schedulesOfTest(school, test)
  // The dates come from the last schedule in the list alone, so they depend on the order in which
  // schedulesOfTest returns them. The section names come from all schedules, with repeats dropped:
  // schedules for A, B and A again give two names.
  const latest = schedules.at(-1)
  return {
    assessmentID: Number(id),
    assetId: Number(test.id),
    assessmentName: test.title,
    ...subjectOf(school.world, chapterId),
    noOfQustions: test.questions.length,
    totalScore: totalScoreOf(test),
    rewardType: reward.type,
    totalCoins: reward.amount,
    duration: test.minutes ? String(test.minutes) : '',
    status: flag(schedules.length > 0),
    startDate: sortableTime(latest?.start),
    endDate: sortableTime(latest?.end),
    classSection: [...new Set(schedules.map(schedule => sectionNameOf(school.world, schedule)))].join(', '),
  }
}

/**
 * Returns the first match in class order. Its keys are spread into the quiz entry, so they are
 * keys of the reply. A quiz whose chapter is in no plan gets the same keys with a blank name and
 * zeros.
 */
function subjectOf({ classes }: World, chapterId: string | undefined) {
  for (const { id: classId, subjects } of classes) {
    const plan = subjects.find(({ chapters }) => chapters.some(chapter => chapter.id === chapterId))
    if (plan) return { subjects: plan.name, subjectId: plan.subjectId, planClassId: plan.id, topiId: chapterId, classId }
  }
  return { subjects: '', subjectId: 0, planClassId: 0, topiId: 0, classId: 0 }
}
