import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { id, idOrZero } from '../../soap/values'
import { xml } from '../../soap/xml'
import { requestedPlace } from '../../tables/requestedPlace'

const reads = child('PrePackagedTestMetadata', attributes({ userId: id, classId: id, planClassId: idOrZero }))

/** Science of class VII answers a request that names no plan. */
const DEFAULT_PLAN = { classId: '17', planClassId: '1702' }

/** Names the zip of a plan's tests in the pre-packaged folder. */
export default handler({ reads, isZipRequired: 0 }, (asked, { world }) => {
  const { plan } = requestedPlace(world, asked.planClassId === '0' ? { ...asked, ...DEFAULT_PLAN } : asked)
  return inline(xml`<URLS><URL path="TestMetadata\\${plan.id}.zip"/></URLS>`)
})
