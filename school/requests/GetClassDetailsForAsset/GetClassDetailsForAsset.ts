import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { anyText } from '../../soap/values'
import { assetIdOf, placedResources } from '../../world/resourceFiles'

const reads = child('GetClassDetailsForAsset', attributes({ code: anyText }))

/** Printed in a book of class VII, but the school no longer has its resource. */
const withdrawn = { code: 'R17020199', answer: { planClassId: '1702', assetId: '170201991', classId: '17' } }

/** The code of a resource is "R" and its id. */
export default handler({ reads, isZipRequired: 0 }, ({ code }, { world }) => {
  if (code === withdrawn.code) return json(withdrawn.answer)
  const placed = placedResources(world).find(({ resource }) => `R${resource.id}` === code)
  if (!placed) return json({ planClassId: '', assetId: '', classId: '' })
  return json({ planClassId: placed.plan.id, assetId: assetIdOf(placed.resource), classId: placed.schoolClass.id })
})
