import { ShownFailure } from '../../base/failure'
import { store } from '../../base/store/store'
import { SERVER_ERROR } from '../../base/text/messages'
import { parseStoredDate } from '../../base/time/dates'
import { type Xml, xml } from '../../base/wire/xml'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { toastedFailure } from '../../plugin/toast'
import { requestJson } from '../../webservice/requestJson'
import { RefusedReply } from '../../webservice/zip'

/** A class section and its schedule of the class's placement test. */
export interface PlacementSection {
  classId: string
  sectionId: string
  /** "Class - VII - A" */
  title: string
  /** Empty for a section without a schedule. */
  scheduleDetailId: string
  /** Undefined where the school does not say. */
  isScheduled: boolean | undefined
  isPublished: boolean
  publishDate: number | undefined
  scheduleEnd: number | undefined
}

/** Lists the sections of the class and year that are chosen among the assessments. Shows a toast and throws after a failure. */
export async function callAssignPTForClass(): Promise<PlacementSection[]> {
  const asker = xml`userId="${store.get('UserID')}" organizationId="${store.get('organizationId')}"`
  const selection = xml`yearId="${store.get('selectedAcademicYearId')}" classId="${store.get('selectedClassId')}"`
  return (await requestPlacementList('AssignPTForClass', xml`${asker} ${selection}`, 'AssignClass')).map(parseAssignClassData)
}

/** Returns a field of a listed item as text. The platform sends a blank or null for none, which gives "". */
type Item = (field: string) => string

const parseAssignClassData = (item: Item): PlacementSection => ({
  classId: item('classId'),
  sectionId: item('sectionId'),
  title: `Class - ${item('className')} - ${item('sectionName')}`,
  scheduleDetailId: item('scheduleDetailId'),
  isScheduled: item('isScheduled') ? isTrue(item('isScheduled')) : undefined,
  isPublished: isTrue(item('isPublished')),
  publishDate: parseStoredDate(item('publishDate')),
  scheduleEnd: parseStoredDate(item('scheduleEndDate')),
})

const isTrue = (text: string) => text.toLowerCase() === 'true'

/** Sends one of the two list requests of placement tests and returns the items of `member`. Shows a toast and throws after a failure. */
export async function requestPlacementList(
  method: 'AssignPTForClass' | 'AssignPTForIndividual',
  attributes: Xml,
  member: 'AssignClass' | 'AssignIndividual',
): Promise<Item[]> {
  await requireNetwork()
  try {
    const answer = await requestJson<Record<typeof member, unknown>>(method, xml`<${method}><${method} ${attributes}/></${method}>`)
    const items = answer?.[member]
    return Array.isArray(items) ? items.map(item => field => String(item[field] ?? '').trim()) : []
  } catch (error) {
    const isServerFailure = error instanceof ShownFailure || error instanceof RefusedReply || error instanceof SyntaxError
    throw isServerFailure ? toastedFailure(SERVER_ERROR) : error
  }
}
