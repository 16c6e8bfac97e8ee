import { store } from '../../base/store/store'
import { parseStoredDate } from '../../base/time/dates'
import { type Xml, xml } from '../../base/wire/xml'
import { requireNetwork } from '../../frame/navigation/requireNetwork'
import { type Entry, isSet, presentEntries, requestLists } from '../assessments/requestLists'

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
export const callAssignPTForClass = async () =>
  (await requestPlacementList('AssignPTForClass', classAttributes(), 'AssignClass')).map(parseAssignClassData)

/** Returns these sections as the school has them by now, for a save that publishes their reports. */
export const presentPlacementSections = async () =>
  (await presentEntries('AssignPTForClass', placementOperation('AssignPTForClass', classAttributes()), 'AssignClass'))
    .map(trimmed)
    .map(parseAssignClassData)

function classAttributes(): Xml {
  const asker = xml`userId="${store.get('UserID')}" organizationId="${store.get('organizationId')}"`
  return xml`${asker} yearId="${store.get('selectedAcademicYearId')}" classId="${store.get('selectedClassId')}"`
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
  const list = await requestLists(method, placementOperation(method, attributes))
  return list(member).map(trimmed)
}

const placementOperation = (method: string, attributes: Xml) => xml`<${method}><${method} ${attributes}/></${method}>`

/** The platform sends a blank for a field without a value. */
const trimmed =
  (item: Entry): Entry =>
  field =>
    item(field).trim()
