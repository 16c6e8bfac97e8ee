/*
 * Builds the ranking for a quiz, over all its schedules or those of one section. inSection picks
 * the schedules, resultsOf turns each into one row per submission, and bestFirst sorts the rows
 * before the ranks are read from their positions. bestFirst also decides who is equal, so the
 * order and the shared ranks cannot disagree.
 */
import { schedulesOfTest } from '../../assessments/assessmentFacts'
import { sectionWithWireId } from '../../assigning/sectionSchedules'
import { photoPathOf } from '../../files/studentPhotos'
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { maximumOf, submissionOf, totalOf } from '../../schedules/progress'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly, id, idOrZero } from '../../soap/values'
import type { Schedule } from '../../world/types/scheduleTypes'
import type { World } from '../../world/world'

const reads = child(
  'GetStudentWiseLBQReport',
  attributes({ assessmentId: id, classId: idOrZero, subjectId: exactly('0'), sectionId: idOrZero }),
)

/** Ranks the students who have handed in a quiz by score, then by time. Students who are equal in both share a rank. */
export default handler({ reads, isZipRequired: 0 }, (asked, school) => {
  const quiz = school.world.quizzes.find(each => each.id === asked.assessmentId)
  if (!quiz) throw new Refusal('The school has no quiz of this id')
  const results = schedulesOfTest(school, quiz.test)
    .filter(inSection(school.world, asked))
    .flatMap(schedule => resultsOf(schedule, school.now))
    .sort(bestFirst)
  // Takes the position of the first equal result, so the list must be sorted already. Scores of 9,
  // 7, 7 and 5, with equal times for the two sevens, give the ranks 1, 2, 2 and 4.
  const rankOf = (result: Result) => results.findIndex(other => bestFirst(other, result) === 0) + 1
  const ranked = results.map(result => ({ ...result, rl: rankOf(result), totalRows: results.length }))
  return json({ studentWiseLBQReport: ranked.length ? ranked : '' })
})

type Result = Record<'score' | 'timeTaken', number>

/**
 * A positive number puts other first, so higher scores lead. Equal scores give 0, which is falsy
 * and lets the shorter time decide.
 */
const bestFirst = (one: Result, other: Result) => other.score - one.score || one.timeTaken - other.timeTaken

/** Two zeros stand for all sections. */
function inSection(world: World, { classId, sectionId }: ReturnType<typeof reads>): (schedule: Schedule) => boolean {
  if (classId === '0' && sectionId === '0') return () => true
  // A single zero is no wildcard: it is treated like an ordinary id, and the class must own the
  // section.
  const { schoolClass, section } = sectionWithWireId(world, sectionId)
  if (schoolClass.id !== classId) throw new Refusal('The class has no section of this id')
  return schedule => schedule.sectionId === section.id
}

/**
 * place is the index among all entries, including those of students who have not handed in.
 * Filtering the entries before this step would shift the places and with them the times.
 */
const resultsOf = ({ id: scheduledetailId, item, entries }: Schedule, now: number) =>
  entries.flatMap((entry, place) => {
    const submission = submissionOf(entry, now)
    if (!submission) return []
    const score = totalOf(item, entry, now)
    // Also determines the time. At place 5 the pace is 20 + 35 % 31 = 24 seconds per question, so
    // 10 answered questions take 240 seconds.
    const questionAttempted = Object.keys(submission.answers).length
    return {
      studentId: Number(entry.student.id),
      studentName: entry.student.name,
      imagepath: photoPathOf(entry.student),
      score,
      totalPercentage: ((score / maximumOf(item)) * 100).toFixed(2),
      questionAttempted,
      timeTaken: questionAttempted * secondsPerQuestion(place),
      scheduleUserID: Number(entry.id),
      scheduledetailId: Number(scheduledetailId),
    }
  })

/** Scripted attempts all last equally long, so the pace follows from the place in the register. */
const secondsPerQuestion = (place: number) => 20 + ((place * 7) % 31)
