import { store } from '../../base/store/store'
import { parseStoredDate } from '../../base/time/dates'
import { type Xml, xml } from '../../base/wire/xml'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { type Entry, isSet, requestLists } from '../assessments/requestLists'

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

const parseAssignClassData = (item: Entry): PlacementSection => ({
  classId: item('classId'),
  sectionId: item('sectionId'),
  title: `Class - ${item('className')} - ${item('sectionName')}`,
  scheduleDetailId: item('scheduleDetailId'),
  isScheduled: item('isScheduled') ? isSet(item('isScheduled')) : undefined,
  isPublished: isSet(item('isPublished')),
  publishDate: parseStoredDate(item('publishDate')),
  scheduleEnd: parseStoredDate(item('scheduleEndDate')),
})

/** Sends one of the two list requests of placement tests and returns the items of `member`. Shows a toast and throws after a failure. */
export async function requestPlacementList(
  method: 'AssignPTForClass' | 'AssignPTForIndividual',
  attributes: Xml,
  member: 'AssignClass' | 'AssignIndividual',
): Promise<Entry[]> {
  await requireNetwork()
  const list = await requestLists(method, xml`<${method}><${method} ${attributes}/></${method}>`)
  // The platform sends a blank for a field without a value.
  return list(member).map(item => field => item(field).trim())
}
