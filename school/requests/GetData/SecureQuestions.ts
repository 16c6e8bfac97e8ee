import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child('SecureQuestion', attributes({ userid: id }))

export default handler({ reads, isZipRequired: 0 }, (_, { world }) => {
  const questions = world.securityQuestions.map(question => xml`<SecurityQuestion question="${question}"/>`)
  return inline(xml`<SecurityQuestions>${questions}</SecurityQuestions>`)
})
