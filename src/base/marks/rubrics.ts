import { attributeOf, elementsOf, xml } from '../wire/xml'
import type { ScheduleScope } from './editRemarks'

/** A criterion on which the teacher chooses one level. */
export interface Rubric {
  id: string
  name: string
  levels: readonly RubricLevel[]
}

export interface RubricLevel {
  id: string
  name: string
  description: string
}

/** The id of the chosen level, by rubric id. A rubric without a choice is missing. */
export type ChosenLevels = ReadonlyMap<string, string>

export interface GradedStudent {
  studentId: string
  scheduleUserId: string
}

/**
 * Combines what the teacher has chosen with the student's other levels at the school, which may take a missing one for none. `sent` is for
 * `gradingsRequest`. What the school no longer offers is `withdrawn` and not sent, since it would refuse all levels for it.
 */
export function levelsToSend(atSchool: { rubrics: readonly Rubric[]; chosen: ChosenLevels }, chosen: ChosenLevels) {
  const offered = offeredLevels(atSchool.rubrics, chosen)
  return {
    sent: offeredLevels(atSchool.rubrics, new Map([...atSchool.chosen, ...offered])),
    offered,
    withdrawn: [...chosen].filter(([rubricId]) => !offered.has(rubricId)),
  }
}

/** Returns the levels that are on offer, in page order. */
const offeredLevels = (rubrics: readonly Rubric[], chosen: ChosenLevels): ChosenLevels =>
  new Map(
    rubrics.flatMap(({ id, levels }): [string, string][] => {
      const level = levels.find(({ id: levelId }) => levelId === chosen.get(id))
      return level ? [[id, level.id]] : []
    }),
  )

export const NOT_GRADED = 'Assignment was not graded, Please try again after some time'

/** The toast for levels that were chosen on a rubric that the school has withdrawn since. */
export const levelNotSent = (name: string) => `A grade for ${name} was not sent, because the school no longer offers it.`

/** Builds the request for a schedule's rubrics with one student's levels. */
export const gradesRequest = ({ userId, classSectionId, subjectId }: ScheduleScope, { studentId, scheduleUserId }: GradedStudent) =>
  xml`<Grades><Grade TeacherId="${userId}" userid="${studentId}" ClassSectionId="${classSectionId}" SubjectId="${subjectId}" ScheduleUserID="${scheduleUserId}"/></Grades>`

/** Reads the reply to `gradesRequest`. Of two selected levels of a rubric, the later one counts. */
export function readGrades(content: Element): { rubrics: Rubric[]; chosen: ChosenLevels } {
  const chosen = new Map<string, string>()
  const rubrics = elementsOf(content, 'Rubric').map(rubric => {
    const id = attributeOf(rubric, 'RubricId')
    const grades = elementsOf(rubric, 'Grade')
    const selected = grades.findLast(grade => attributeOf(grade, 'selected') === '1')
    if (selected) chosen.set(id, attributeOf(selected, 'id'))
    return { id, name: attributeOf(rubric, 'name'), levels: grades.map(levelOf) }
  })
  return { rubrics, chosen }
}

const levelOf = (grade: Element): RubricLevel => ({
  id: attributeOf(grade, 'id'),
  name: attributeOf(grade, 'name'),
  description: attributeOf(grade, 'description'),
})

/** Builds the request that replaces a student's levels. Its attributes differ in letter case from those of `Grades`. */
export function gradingsRequest(scope: ScheduleScope, { studentId, scheduleUserId }: GradedStudent, chosen: ChosenLevels) {
  const course = xml`classsectionid="${scope.classSectionId}" subjectid="${scope.subjectId}" topicid="0"`
  const levels = [...chosen]
    .filter(([, levelId]) => levelId !== '' && levelId !== '0')
    .map(([rubricId, levelId]) => xml`<Rubrics id="${rubricId}" selectedgradeid="${levelId}"/>`)
  return xml`<Gradings><Grading TeacherId="${scope.userId}" userid="${studentId}" ${course} ScheduleUserID="${scheduleUserId}">${levels}</Grading></Gradings>`
}

/** Whether the reply to `gradingsRequest` accepts the levels. */
export function isGraded(content: Element): boolean {
  const [grade] = elementsOf(content, 'GradingResp').flatMap(response => elementsOf(response, 'Grade'))
  return grade !== undefined && ['S001', 'S002'].includes(attributeOf(grade, 'status'))
}
