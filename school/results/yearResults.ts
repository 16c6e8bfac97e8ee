// The published results of an academic year. They follow from a student's place in the register, so nothing is stored.

import { academicYears } from '../assessments/assessmentFacts'
import type { School } from '../handler'
import { sum } from '../numbers'
import { Refusal } from '../Refusal'
import { classOfSection } from '../schedules/course'
import { rosterOf } from '../world/find'
import type { SubjectPlan } from '../world/types/classTypes'
import type { Student } from '../world/types/studentTypes'

export interface AssessmentResults {
  id: string
  /** "FA1", "SA1" … */
  name: string
  students: readonly StudentResult[]
}

export interface StudentResult {
  student: Student
  subjects: readonly SubjectResult[]
  scored: number
  maximum: number
  /** Equal totals share a rank. */
  rank: number
}

interface SubjectResult {
  plan: SubjectPlan
  maximum: number
  /** Undefined if the student was absent. */
  scored?: number
}

const ASSESSMENTS = [
  { name: 'FA1', maximum: 20 },
  { name: 'FA2', maximum: 20 },
  { name: 'SA1', maximum: 80 },
  { name: 'SA2', maximum: 80 },
]
/** In the current year, the next assessment is listed without students, and later ones not at all. */
const WRITTEN_THIS_YEAR = 2

/** The share of the marks that students usually get, by place in the register. The list repeats, a little lower each time. */
const ABILITIES = [0.88, 0.72, 0.88, 0.55, 0.52, 0.66, 0.26, 0.45]
const ABSENT_PLACE = 7
const PLACE_THAT_MISSED_A_SUBJECT = 4
/** What a good or a bad day adds to that share. */
const FORM = [0.06, -0.04, 0.02, -0.07, 0.03]

export const reportYears = (now: number) =>
  academicYears(now).map(({ id, yearsAgo }) => ({ id: String(id), name: `${id}-${id + 1}`, isCurrent: yearsAgo === 0 }))

/** Returns a year and the results of a section's assessments in it. Refuses an unknown section or year. */
export function resultsOfYear({ world, now }: School, sectionId: string, yearId: string) {
  const year = reportYears(now).find(({ id }) => id === yearId)
  if (!year) throw new Refusal('The school has no academic year of this id')
  const { subjects } = classOfSection(world, sectionId)
  const { students } = rosterOf(world, sectionId)
  const writtenCount = year.isCurrent ? WRITTEN_THIS_YEAR : ASSESSMENTS.length
  const assessments = ASSESSMENTS.slice(0, writtenCount + 1).map(({ name, maximum }, index): AssessmentResults => {
    const marksOf = (place: number) =>
      subjects.map((plan, subject) => ({
        plan,
        maximum,
        scored: isAbsent(place, subject) ? undefined : marks(place, subject + index, maximum),
      }))
    return { id: `${year.id}${index + 1}`, name, students: index < writtenCount ? ranked(students, marksOf) : [] }
  })
  return { year, assessments }
}

const isAbsent = (place: number, subject: number) => place === ABSENT_PLACE || (place === PLACE_THAT_MISSED_A_SUBJECT && subject === 1)

/** In half marks. */
function marks(place: number, paper: number, maximum: number): number {
  const round = Math.floor(place / ABILITIES.length)
  const share = (ABILITIES[place % ABILITIES.length] ?? 0) - 0.01 * round + (FORM[(paper + round) % FORM.length] ?? 0)
  return Math.round(2 * share * maximum) / 2
}

function ranked(students: readonly Student[], marksOf: (place: number) => SubjectResult[]): StudentResult[] {
  const totals = students.map((student, place) => {
    const subjects = marksOf(place)
    return { student, subjects, scored: sum(subjects.map(({ scored = 0 }) => scored)), maximum: sum(subjects.map(each => each.maximum)) }
  })
  const all = totals.map(({ scored }) => scored)
  return totals.map(total => ({ ...total, rank: rankAmong(all, total.scored) }))
}

export const rankAmong = (all: readonly number[], scored: number) => 1 + all.filter(other => other > scored).length

export const percentOf = ({ scored = 0, maximum }: { scored?: number; maximum: number }) => (maximum ? (100 * scored) / maximum : 0)

/** The lowest percentage of each classification. */
const CLASSES = [
  { from: 60, grade: 'First Class' },
  { from: 50, grade: 'Second Class' },
  { from: 35, grade: 'Third Class' },
]

export function classificationOf(result: StudentResult): { status: 'P' | 'F' | 'NA'; grade: string } {
  if (result.subjects.every(({ scored }) => scored === undefined)) return { status: 'NA', grade: 'NA' }
  const passed = CLASSES.find(({ from }) => percentOf(result) >= from)
  return passed ? { status: 'P', grade: passed.grade } : { status: 'F', grade: 'Fail' }
}
