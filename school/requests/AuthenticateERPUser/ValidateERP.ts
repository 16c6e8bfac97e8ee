import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json, status } from '../../soap/replies'
import { anyText, anything, exactly } from '../../soap/values'

const reads = child('ERP', attributes({ token: anyText, orgId: anything, roleName: exactly('Teacher') }))

/** Returns the teacher of a partner's token, who can then sign in without a password. */
export default handler({ reads, isZipRequired: 0 }, ({ token, orgId }, { world, changeTeacher }) => {
  if (orgId !== world.organisation.code) return status('E000', 'No partner works with this organisation')
  // What follows a dot tells the tokens of one teacher apart.
  const [teachersPart] = token.split('.')
  const teacher = world.teachers.find(({ partnerToken, isDeactivated }) => partnerToken === teachersPart && !isDeactivated)
  if (!teacher) return status('E001', 'The partner vouches for nobody here')
  const { usedPartnerTokens = [] } = teacher
  if (usedPartnerTokens.includes(token)) return status('E000', 'This token has been used')
  changeTeacher(teacher.id, { isVouchedFor: true, usedPartnerTokens: [...usedPartnerTokens, token] })
  return json({ statusCode: 'U001', userID: teacher.id })
})
