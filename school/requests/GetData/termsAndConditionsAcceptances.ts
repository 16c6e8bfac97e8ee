/*
 * Records a teacher's consent to the terms by passing changeTeacher that one field. Consent cannot
 * be withdrawn here, as the request must carry isAccepted as '1'.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status } from '../../soap/replies'
import { exactly, id } from '../../soap/values'
import { teacherOf } from '../../world/find'

const reads = child('termsAndConditionsAcceptance', attributes({ userId: id, isAccepted: exactly('1') }))

export default handler({ reads, isZipRequired: 0 }, ({ userId }, { world, changeTeacher }) => {
  changeTeacher(teacherOf(world, userId).id, { hasAcceptedTerms: true })
  return status('S001', 'Accepted')
})
