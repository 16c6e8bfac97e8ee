/*
 * Answers with the address of the terms and, as 1 or 0, whether the asking teacher has accepted
 * them. The flag reads the same hasAcceptedTerms field that termsAndConditionsAcceptances.ts sets.
 */
import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { id } from '../../soap/values'
import { xml } from '../../soap/xml'
import { teacherOf } from '../../world/find'

const reads = child('termsAndCondition', attributes({ userId: id }))

export default handler({ reads, isZipRequired: 1 }, ({ userId }, { world }) => {
  const isAccepted = teacherOf(world, userId).hasAcceptedTerms ? 1 : 0
  const terms = xml`<termsAndCondition isAccepted="${isAccepted}">${world.settings.termsAddress}</termsAndCondition>`
  return zip(xml`<termsAndConditions>${terms}</termsAndConditions>`)
})
