import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { status } from '../../soap/replies'
import { anyText, exactly, id, platformCode } from '../../soap/values'
import { teacherOf } from '../../world/find'

const token = attributes({ applicationCode: exactly('ZORV'), tokenId: anyText, platForm: platformCode, userReferenceId: id })

/** Accepts the device's push token. The demo school sends no push messages. */
export default handler({ reads: child('SaveFCMToken', token), isZipRequired: 0 }, ({ userReferenceId }, { world }) => {
  teacherOf(world, userReferenceId)
  return status('S001', 'Success')
})
