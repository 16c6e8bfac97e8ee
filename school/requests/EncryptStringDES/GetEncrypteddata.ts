import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText } from '../../soap/values'
import { sealIdentity } from '../../web/surveyIdentity'

/** Encrypts the teacher's identity for the survey. */
export default handler({ reads: child('GetEncrypteddata', attributes({ data: anyText })), isZipRequired: 0 }, ({ data }) =>
  json({ statusCode: 'S001', encryptedString: sealIdentity(data) }),
)
