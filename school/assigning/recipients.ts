import type { School } from '../handler'
import { readSchoolTime } from '../platformTime'
import { Refusal } from '../Refusal'
import { schedulesOf } from '../schedules/scheduleStore'
import { rosterOf } from '../world/find'
import type { Item, Schedule } from '../world/types/scheduleTypes'
import type { Student } from '../world/types/studentTypes'
import type { World } from '../world/world'

type Period = Pick<Schedule, 'start' | 'end'>

/** Finds the students of a list of ids joined by commas. Refuses a student of another section. */
export function studentsOf(world: World, sectionId: string, idList: string): Student[] {
  const { students } = rosterOf(world, sectionId)
  return idList.split(',').map(id => {
    const student = students.find(each => each.id === id)
    if (!student) throw new Refusal('The section has no student of this id')
    return student
  })
}

export function periodBetween(startText: string, endText: string): Period {
  const period = { start: readSchoolTime(startText), end: readSchoolTime(endText) }
  if (period.end < period.start) throw new Refusal('A schedule may not end before it starts')
  return period
}

/** Whether each of the students has the item in a period that overlaps this one. */
export function allHave(school: School, item: Item, students: readonly Student[], { start, end }: Period): boolean {
  const entries = schedulesOf(school)
    .filter(each => each.item.kind === item.kind && each.item.assetId === item.assetId && each.start <= end && start <= each.end)
    .flatMap(each => each.entries)
  return students.every(({ id }) => entries.some(({ student }) => student.id === id))
}
