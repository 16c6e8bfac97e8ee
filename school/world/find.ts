import { Refusal } from '../Refusal'
import type { Teacher } from './types/teacherTypes'
import type { World } from './world'

export function teacherOf({ teachers }: World, id: string): Teacher {
  const teacher = teachers.find(each => each.id === id)
  if (!teacher) throw new Refusal('The school has no teacher of this id')
  return teacher
}

export const activeTeacherNamed = ({ teachers }: World, loginName: string): Teacher | undefined =>
  teachers.find(each => each.loginName === loginName && !each.isDeactivated)
