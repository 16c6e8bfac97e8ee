import type { Teacher, World } from './world/world'

/** What teachers have changed about themselves since the school opened, for each visitor. */
export type Records = Map<string, Record<string, Partial<Teacher>>>

/** The school with everything that its teachers have changed. */
export const worldWith = (changes: Record<string, Partial<Teacher>> = {}, world: World): World => ({
  ...world,
  teachers: world.teachers.map(teacher => ({ ...teacher, ...changes[teacher.id] })),
})

export function changeRecord(records: Records, visitor: string, id: string, change: Partial<Teacher>): void {
  const changes = records.get(visitor)
  records.set(visitor, { ...changes, [id]: { ...changes?.[id], ...change } })
}
