/*
 * Checks a teacher's security question and answer and, if both match, sets mayResetPassword and
 * returns the user id. The codes tell a name without an active teacher (U002) from a wrong
 * question or answer (U003).
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText, exactly } from '../../soap/values'
import { activeTeacherNamed } from '../../world/find'

const reads = child(
  'GetDetails',
  attributes({
    userName: anyText,
    schoolCode: exactly(''),
    includeOrganization: exactly('0'),
    securityQuestion: anyText,
    securityAnswer: anyText,
    roleName: exactly('Teacher'),
  }),
)

export default handler({ reads, isZipRequired: 0 }, (asked, { world, changeTeacher }) => {
  const teacher = activeTeacherNamed(world, asked.userName)
  if (!teacher) return json({ statusCode: 'U002' })
  // For a teacher without security details both values are undefined, which no text equals, so the
  // request ends in U003.
  const { question, answer } = teacher.security ?? {}
  if (question !== asked.securityQuestion || answer !== asked.securityAnswer) return json({ statusCode: 'U003' })
  changeTeacher(teacher.id, { mayResetPassword: true })
  return json({ statusCode: 'S001', response: { userId: Number(teacher.id) } })
})
