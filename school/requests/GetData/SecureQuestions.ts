import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { idOrNothing } from '../../soap/values'
import { xml } from '../../soap/xml'

// Whoever has forgotten the password may ask on a device on which nobody has signed in yet.
const reads = child('SecureQuestion', attributes({ userid: idOrNothing }))

export default handler({ reads, isZipRequired: 0 }, (_, { world }) => {
  const questions = world.securityQuestions.map(question => xml`<SecurityQuestion question="${question}"/>`)
  return inline(xml`<SecurityQuestions>${questions}</SecurityQuestions>`)
})
