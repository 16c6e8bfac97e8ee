import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json, status } from '../../soap/replies'
import { anyText, anything, exactly } from '../../soap/values'

const reads = child('ERP', attributes({ token: anyText, orgId: anything, roleName: exactly('Teacher') }))

/** Who a partner app vouches for. From then on the school tells the app about this teacher without a password. */
export default handler({ reads, isZipRequired: 0 }, ({ token, orgId }, { world, changeTeacher }) => {
  if (orgId !== world.organisation.code) return status('E000', 'No partner works with this organisation')
  const teacher = world.teachers.find(({ partnerToken, isDeactivated }) => partnerToken === token && !isDeactivated)
  if (!teacher) return status('E001', 'The partner vouches for nobody here')
  changeTeacher(teacher.id, { isVouchedFor: true })
  return json({ statusCode: 'U001', userID: teacher.id })
})
