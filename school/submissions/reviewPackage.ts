// What the review packages of assignments and lab activities have in common.
import { schoolTime } from '../platformTime'
import { maximumOf } from '../schedules/progress'
import { xml } from '../soap/xml'
import { rubricsOf } from '../world/rubrics'
import type { Entry, Item, Schedule } from '../world/types/scheduleTypes'

export const metaAttributes = ({ id, item, start, end, planId, chapterId }: Schedule, entry: Entry) =>
  xml`assetid="${item.assetId}" assetname="${item.title}" marksallocated="${maximumOf(item)}" startdate="${schoolTime(start)}"
    enddate="${schoolTime(end)}" scheduleid="${id}" scheduledetailid="${id}" scheduleuserid="${entry.id}" planclassid="${planId}"
    topicid="${chapterId ?? 0}"`

/** One student's grades. An ungraded student has none. */
export const chosenGrades = (item: Item, { grades }: Entry) =>
  rubricsOf(item).flatMap(({ id }) => (grades[id] ? [xml`<Rubric RubricId="${id}" selectionidselectionid="${grades[id]}"/>`] : []))

/** The item's rubrics with their grades, of which the chosen ones are marked. */
export function gradesElement(item: Item, chosen: Entry['grades'] = {}) {
  const rubrics = rubricsOf(item).map(rubric => {
    const grades = rubric.grades.map(
      ({ id, name, description }) =>
        xml`<Grade id="${id}" name="${name}" description="${description}" selected="${id === chosen[rubric.id] ? 1 : 0}"/>`,
    )
    return xml`<Rubric RubricId="${rubric.id}" name="${rubric.name}">${grades}</Rubric>`
  })
  return xml`<Grades>${rubrics}</Grades>`
}
