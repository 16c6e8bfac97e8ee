/*
 * Sets a teacher's new password, and the security question if an answer comes with it. The login
 * name must match the teacher's record in either case.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, anything, exactly, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child(
  'changePassword',
  attributes({
    LoginName: anyText,
    Password: anyText,
    SecreatQuestion: anything,
    Hintanswer: anything,
    UserID: id,
    Status: exactly(''),
    OldPassword: anything,
  }),
)

export default handler({ reads, isZipRequired: 0 }, (asked, { world, changeTeacher }) => {
  const teacher = teacherOf(world, asked.UserID)
  // An old password, if sent, decides alone, even when a reset is allowed. Without one, the
  // permission to reset must stand.
  const isProven = asked.OldPassword ? asked.OldPassword === teacher.password : teacher.mayResetPassword
  if (!isProven || asked.LoginName !== teacher.loginName) return status('E003', 'Nobody has shown to be this teacher')
  // The permission is cleared together with the change, so it serves for one reset.
  changeTeacher(teacher.id, {
    password: asked.Password,
    mayResetPassword: false,
    // A reset by one-time code keeps the security question.
    ...(asked.Hintanswer && { security: { question: asked.SecreatQuestion, answer: asked.Hintanswer } }),
  })
  return status('S001', 'Changed')
})
