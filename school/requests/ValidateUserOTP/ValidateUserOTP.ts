/*
 * Exchanges a teacher's one-time code for permission to reset the password.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child('ValidateOTP', attributes({ loginName: anyText, OTP: anyText, userId: id }))

export default handler({ reads, isZipRequired: 0 }, ({ loginName, OTP, userId }, { world, now, changeTeacher }) => {
  const { oneTimeCode, ...teacher } = teacherOf(world, userId)
  // A teacher without a stored code also ends here, as undefined never equals the text sent. A
  // wrong code gives O002 even when the stored one has expired.
  if (oneTimeCode?.code !== OTP || teacher.loginName !== loginName) return json({ statusCode: 'O002' })
  if (oneTimeCode.expiresAt < now) return json({ statusCode: 'S002' })
  // Removing the code makes it usable once.
  changeTeacher(userId, { oneTimeCode: undefined, mayResetPassword: true })
  return json({ statusCode: 'S001' })
})
