/*
 * Tells whether an active teacher has the given login name and, if so, returns the email address,
 * phone number and user id. Otherwise the reply holds F001 and nothing else.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText, exactly } from '../../soap/values'
import { activeTeacherNamed } from '../../world/find'

const reads = child('GetLoginStatus', attributes({ loginName: anyText, roleName: exactly('Teacher') }))

export default handler({ reads, isZipRequired: 0 }, ({ loginName }, { world }) => {
  const teacher = activeTeacherNamed(world, loginName)
  if (!teacher) return json({ statusCode: 'F001' })
  const { id, email, mobile } = teacher
  // A teacher without a mobile number gets null here, not an empty string.
  return json({ statusCode: 'S001', email, phoneNumber: mobile || null, userId: Number(id), isSMSEnabled: 'true' })
})
