import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { idOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'

// The user id may be empty: a forgotten password can be reset on a device where nobody has signed in.
const reads = child('SecureQuestion', attributes({ userid: idOrNothing }))

export default handler({ reads, isZipRequired: 0 }, (_, { world }) => {
  const questions = world.securityQuestions.map(question => xml`<SecurityQuestion question="${question}"/>`)
  return inline(xml`<SecurityQuestions>${questions}</SecurityQuestions>`)
})
