// The types that a schedule can be declared to be: homework, classwork …
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { hasRows, insertRecordsToTable, selectRecords } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, isRequestFailure, type ZipStep } from '../../webservice/zip'

/** Fetches the school's types and adds them to the stored ones. After a failure those stay, and the caller goes on. */
export async function downloadAssignmentType(step?: ZipStep): Promise<void> {
  const request = xml`<getassessmenttypes><getassessmenttype></getassessmenttype></getassessmenttypes>`
  try {
    const content = await hndlWSResp(await sendGeneralWebServiceRequest(request, { isZipRequired: 1 }), step)
    const rows = elementsOf(content, 'assessmentType').map(typeRow)
    if (rows.length) await insertRecordsToTable('AssignmentTypes', ['AssignmentTypeId', 'Name', 'isGradable'], rows)
  } catch (error) {
    if (!isRequestFailure(error)) throw error
  }
}

const typeRow = (type: Element) =>
  [String(Number.parseInt(attributeOf(type, 'id'), 10)), attributeOf(type, 'name'), attributeOf(type, 'isGradable')] as const

export const hasAssignmentTypes = () => hasRows(sql`AssignmentTypes`)

/** The types that are offered, in stored order. The first counts as chosen. */
export const gradableAssignmentTypes = () =>
  selectRecords<{ id: string; name: string }>(sql`
    select AssignmentTypeId as id, Name as name from AssignmentTypes where isGradable = 'True' order by AssignmentTypes.Id`)

const FALLBACK_IN_CLASS_TYPE_ID = '113'

/** Stores the type of in-class work as the chosen one. */
export async function getDefaultAssignmentTypeIdForInClass(): Promise<void> {
  const [type] = await selectRecords<{ id: string }>(sql`
    select AssignmentTypeId as id from AssignmentTypes where Name = 'InClassAssessment' order by AssignmentTypes.Id limit 1`)
  store.set('ActivityPoolTypeID', type?.id ?? FALLBACK_IN_CLASS_TYPE_ID)
}
