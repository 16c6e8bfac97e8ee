import type { Teacher } from './world/types/teacherTypes'
import type { World } from './world/world'

/** Account events that can be injected while the app runs. */
const accountChanges = {
  accountDeactivated: teacher => ({ ...teacher, isDeactivated: true }),
  passwordChanged: teacher => ({ ...teacher, password: 'changed' }),
  codesExpired: teacher => ({ ...teacher, oneTimeCode: teacher.oneTimeCode && { ...teacher.oneTimeCode, expiresAt: 0 } }),
  /** The teacher gets all sections of the school. */
  promoted: (teacher, { classes }) => moved(teacher, 'promoted', classes.flatMap(sectionNames)),
  /** Only the section that the teacher leads is left. */
  demoted: teacher => moved(teacher, 'demoted', teacher.classTeacherOf ? [teacher.classTeacherOf] : []),
} satisfies Record<string, (teacher: Teacher, world: World) => Teacher>

export type AccountChange = keyof typeof accountChanges

export const isAccountChange = (name: string): name is AccountChange => Object.hasOwn(accountChanges, name)

/** Returns the world with these account changes applied. */
export const worldAfter = (world: World, changes: readonly AccountChange[]): World => ({
  ...world,
  teachers: world.teachers.map(teacher => changes.reduce((before, change) => accountChanges[change](before, world), teacher)),
})

const moved = (teacher: Teacher, last: 'promoted' | 'demoted', sections: readonly string[]): Teacher => ({
  ...teacher,
  sections,
  formerSections: [...(teacher.formerSections ?? []), ...teacher.sections].filter(name => !sections.includes(name)),
  moves: { count: teacher.moves.count + 1, last },
})

const sectionNames = ({ name, sections }: World['classes'][number]) => sections.map(section => `${name}-${section.name}`)
