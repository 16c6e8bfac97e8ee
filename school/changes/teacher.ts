import type { Change } from '../changes'
import { Refusal } from '../Refusal'

const details = ['firstName', 'lastName', 'mobile', 'email', 'address'] as const

/**
 * The teacher with this `loginName` changes her details in the platform's web app: some of `firstName`, `lastName`, `mobile`,
 * `email` and `address`, or `question` and `answer` together.
 */
const teacher: Change = ({ world, changeTeacher }, { loginName = 'teacher', question, answer, ...changes }) => {
  const found = world.teachers.find(each => each.loginName === loginName)
  if (!found) throw new Refusal('No teacher has this loginName')
  changeTeacher(found.id, {
    ...Object.fromEntries(details.filter(name => name in changes).map(name => [name, String(changes[name])])),
    ...(question !== undefined && { security: { question: String(question), answer: String(answer) } }),
  })
}

export default teacher
