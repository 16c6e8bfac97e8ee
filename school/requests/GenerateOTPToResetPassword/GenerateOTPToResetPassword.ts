/*
 * Issues a one-time code for a teacher who wants to reset the password. The code is stored with
 * the teacher, together with its expiry, and then written to the log as a message.
 */
import { randomInt } from 'node:crypto'
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText, anything, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const TEN_MINUTES = 600_000

const reads = child(
  'GenerateOTP',
  attributes({ loginName: anyText, emailId: anything, phoneNumber: anything, userId: id, otpGenerationType: anyText }),
)

export default handler({ reads, isZipRequired: 0 }, (asked, { world, now, changeTeacher, log }) => {
  const teacher = teacherOf(world, asked.userId)
  const channels: Record<string, string> = { email: teacher.email, phone: teacher.mobile }
  // Another type than "email" or "phone" finds no address and ends in F001.
  const address = channels[asked.otpGenerationType]
  // Codes go only to the address in the teacher's record.
  if (!address || address !== asked.emailId + asked.phoneNumber || teacher.loginName !== asked.loginName)
    return json({ statusCode: 'F001' })
  // `randomInt` leaves out its upper bound, so the number is at most 999999. Padding keeps six
  // digits: 42 becomes "000042".
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  changeTeacher(teacher.id, { oneTimeCode: { code, expiresAt: now + TEN_MINUTES } })
  log(`To ${address}: your one-time code is ${code}`)
  return json({ statusCode: 'S001' })
})
