/*
 * Describes an observation's rubrics in three flat lists: the rubrics, their options, and the
 * options chosen for each student. The lists refer to each other by rubric and option ids, so all
 * three are built from the same rubrics array. The choices come from the grades in the schedule's
 * entries.
 */
import { handler } from '../../handler'
import { Refusal } from '../../Refusal'
import { schedulesOf } from '../../schedules/scheduleStore'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { rubricsOf } from '../../world/rubrics'
import type { Rubric } from '../../world/types/rubricTypes'
import type { Entry } from '../../world/types/scheduleTypes'

const reads = child(
  'OfflineActivityRubrics',
  attributes({ ScheduleDetailID: id, classSectionId: id, subjectId: id, OfflineActivityId: id, PlanClassID: id }),
)

/** An observation's rubrics and their options, with the choices made for all its students. */
export default handler({ reads }, (asked, school) => {
  // OfflineActivityId is matched against the schedule's own id, and the section has to match as
  // well.
  const schedule = schedulesOf(school).find(each => each.id === asked.OfflineActivityId && each.sectionId === asked.classSectionId)
  // A missing schedule gives undefined here, so it is refused in the same way as a schedule of
  // another kind.
  if (schedule?.item.kind !== 'observation') throw new Refusal('The section has no observation of this id')
  const rubrics = rubricsOf(schedule.item)
  const rubricElements = rubrics.map(
    (rubric, index) => xml`<rubrics categoryId="${rubric.category.id}" categoryName="${rubric.category.name}"
      OfflineActivityId="${schedule.id}" rubricsId="${rubric.id}" rubricsName="${rubric.name}" rubricsOrder="${index + 1}"/>`,
  )
  return inline(xml`
    <ClassSection id="${asked.classSectionId}"><Subject Id="${asked.subjectId}">
      <rubrics>${rubricElements}</rubrics>
      <rubricsOptions>${rubrics.flatMap(optionElements)}</rubricsOptions>
      <teacherEvaluated>${schedule.entries.flatMap(entry => choiceElements(entry, rubrics))}</teacherEvaluated>
    </Subject></ClassSection>`)
})

/**
 * Options are numbered from 1 again within each rubric.
 */
const optionElements = (rubric: Rubric) =>
  rubric.grades.map(
    (grade, index) => xml`<rubricsOptions categoryId="${rubric.category.id}" rubricsId="${rubric.id}" rubricsOptionId="${grade.id}"
      rubricsOptionsName="${grade.name}" RubricLevelDescription="${grade.description}" rubricsOptionsOrder="${index + 1}"/>`,
  )

/**
 * Walking the rubrics, not the grades, keeps their order and skips grades whose rubric is not in
 * the list. With two rubrics and a grade for only the first, a student gets one element.
 */
const choiceElements = ({ student, grades }: Entry, rubrics: readonly Rubric[]) =>
  rubrics
    .filter(rubric => rubric.id in grades)
    .map(
      rubric => xml`<teacherEvaluatedRubrics StudentID="${student.id}" rubricID="${rubric.id}" categoryId="${rubric.category.id}"
        rubricOption="${grades[rubric.id] ?? ''}"/>`,
    )
