import { handler } from '../../handler'
import { attributes, child } from '../../soap/readers'
import { anyText, id } from '../../soap/values'
import { planContent } from '../../tables/planContent'
import { requestedPlace } from '../../tables/requestedPlace'

const reads = child('PrePackagedLessonPlanMetadata', attributes({ userId: id, classId: id, planClassId: id, schoolCode: anyText }))

/** Sends a subject's chapter plans and lesson plans with their resources, as tables in the form of a synchronisation's. */
export default handler({ reads, isZipRequired: 1 }, (asked, { world }) => {
  const tables = planContent(world, requestedPlace(world, asked))
    .filter(({ name }) => name !== 'Tests_metadata')
    .map(table => (table.name === 'LessonResources' ? { ...table, rows: table.rows.filter(row => row.LessonPlanAssetId) } : table))
  return { zip: { 'ResponseData.json': JSON.stringify({ tables }) } }
})
