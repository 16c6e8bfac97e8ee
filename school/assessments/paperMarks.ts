// The marks and answer sheets of formative and summative assessments, which are written on paper.
import type { School } from '../handler'
import { Refusal } from '../Refusal'
import { visitorRecord } from '../records'
import { maximumOf, totalOf } from '../schedules/progress'
import { type FoundEntry, findEntry } from '../schedules/scheduleStore'
import { json } from '../soap/replies'
import { id } from '../soap/values'
import { teacherOf } from '../world/find'
import type { Entry, Schedule } from '../world/types/scheduleTypes'
import { assessmentsOf, schedulesOfTest, sectionNameOf } from './assessmentFacts'

/** The attributes that name an assessment. */
export const assessmentValues = { userId: id, assessmentId: id, classId: id, organizationId: id, subjectId: id, yearId: id }

type AskedAssessment = Record<keyof typeof assessmentValues, string>

/** Returns the schedules of a term test. Refuses one that the class, year and subject do not have. */
export function paperSchedules(school: School, asked: AskedAssessment): Schedule[] {
  teacherOf(school.world, asked.userId)
  const assessment = assessmentsOf(school, asked).find(
    each => each.id === asked.assessmentId && each.kind !== 'placement' && each.subjectId === asked.subjectId,
  )
  if (!assessment) throw new Refusal('The subject has no such term test in this year')
  return schedulesOfTest(school, assessment.test)
}

export const studentsOfSection = (school: School, asked: AskedAssessment & { sectionId: string }): FoundEntry[] =>
  paperSchedules(school, asked)
    .filter(({ sectionId }) => sectionId === asked.sectionId)
    .flatMap(schedule => schedule.entries.map(entry => ({ schedule, entry })))

/** Returns a student's entry in a term test, with that assessment. Refuses any other entry. */
export function paperEntry(school: School, scheduleUserId: string, studentId?: string) {
  const found = findEntry(school, scheduleUserId)
  const assessment = school.world.assessments.find(({ kind, test }) => kind !== 'placement' && test.id === found?.schedule.item.assetId)
  if (!found || !assessment || (studentId && found.entry.student.id !== studentId)) throw new Refusal('No term test has such a student')
  return { ...found, assessment }
}

export const hasQuestionMarks = ({ questionMarks }: Entry) => Object.keys(questionMarks).length > 0

export function classAndSectionOf(school: School, schedule: Schedule) {
  const [className, sectionName] = sectionNameOf(school.world, schedule).split('-')
  return { className, sectionName }
}

/** The fields that every reply has about a student. */
export function studentFields(school: School, { schedule, entry }: FoundEntry) {
  const [firstName, ...otherNames] = entry.student.name.split(' ')
  const isMarked = entry.marks !== undefined || hasQuestionMarks(entry)
  return {
    firstName,
    lastName: otherNames.join(' '),
    ...classAndSectionOf(school, schedule),
    studentId: entry.student.id,
    scheduleUserId: entry.id,
    scheduleDetailId: schedule.id,
    obtainedScore: isMarked ? String(totalOf(schedule.item, entry, school.now)) : '',
    maxScore: maximumOf(schedule.item).toFixed(2),
  }
}

export const outcome = (isAccepted: boolean) => json({ statusCode: isAccepted ? 'S001' : 'E001' })

export const SEEDED_SHEET = { href: 'Evidence\\851101\\', filePath: 'Unit Test 1.pdf' }

/** The folder and file name of each answer sheet, by `ScheduleUserID`. */
export const answerSheets = visitorRecord('answerSheets', () => new Map([['851101', SEEDED_SHEET]]))
