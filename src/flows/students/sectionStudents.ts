// The students and groups of a class section: requests, reply and tables.
import { IS_GROUP_MANAGMENT } from '../../base/settings/configuration'
import { insertion } from '../../base/sql/insertion'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsOf, type Xml, xml } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp, isRequestFailure, zippedReplyOptions } from '../../webservice/zip'
import { isPrePrimary } from '../chapters/chapterPicker'

interface SectionStudent {
  id: string
  name: string
  /** Joined by "|"; "0" for a student in no group. */
  groupIds: string
}

/**
 * Fetches and stores a section's students and, where groups are managed, its groups. Returns false after a failure, which leaves
 * the stored ones as they are.
 */
export async function getGroupUserDetails(classSectionId: string): Promise<boolean> {
  try {
    const content = await hndlWSResp(await sendWSToGetGroupUSerDetails(classSectionId), { isDeletedLater: true })
    await parseGroupUserDetailResXML(content, classSectionId)
    return true
  } catch (error) {
    if (!isRequestFailure(error)) throw error
    return false
  }
}

function sendWSToGetGroupUSerDetails(classSectionId: string) {
  const subjectId = store.get(IS_GROUP_MANAGMENT && isPrePrimary() ? 'planClassId' : 'subjectId')
  const asked = sectionAttributes(classSectionId, subjectId)
  return sendGeneralWebServiceRequest(IS_GROUP_MANAGMENT ? xml`<GetGroupDetailsForAssign ${asked}/>` : usersRequest(asked), {
    isZipRequired: 1,
  })
}

/** Replaces the section's rows in one transaction. A reply without students changes nothing; one without groups keeps the stored groups. */
async function parseGroupUserDetailResXML(content: Element, classSectionId: string): Promise<void> {
  const students = elementsOf(content, 'users').flatMap(studentsIn)
  if (!students.length) return
  const groups = IS_GROUP_MANAGMENT ? elementsOf(content, 'Group') : []
  await ExecArrOfQrys([
    sql`delete from ClassSecStudents where StudClassSecId = ${classSectionId}`,
    studentInsertion(students, classSectionId),
    ...(groups.length ? groupReplacement(groups, classSectionId) : []),
  ])
}

/** Asks for a section's students without storing them. Rejects after a failure. */
export async function requestSectionStudents(
  classSectionId: string,
  subjectId: string,
  step = zippedReplyOptions,
): Promise<SectionStudent[]> {
  const reply = await sendGeneralWebServiceRequest(usersRequest(sectionAttributes(classSectionId, subjectId)))
  return studentsIn(await hndlWSResp(reply, step))
}

/** Replaces a section's students for the live class. Those who stay keep their groups, which this reply lacks. */
export const replaceSectionStudents = (students: readonly SectionStudent[], classSectionId: string) =>
  ExecArrOfQrys([
    sql`delete from ClassSecStudents where StudClassSecId = ${classSectionId} and StudId not in (${students.map(({ id }) => id)})`,
    sql`${studentInsertion(students, classSectionId)} where true on conflict (StudId) do update
      set StudName = excluded.StudName, StudClassSecId = excluded.StudClassSecId, isFromPlacementTest = '0'`,
  ])

const sectionAttributes = (classSectionId: string, subjectId: string) =>
  xml`userid="${store.get('UserID')}" ClassSectionId="${classSectionId}" SubjectId="${subjectId}"`

const usersRequest = (attributes: Xml) => xml`<GetUsersForAssigns><GetUsersForAssign ${attributes}/></GetUsersForAssigns>`

const studentsIn = (parent: Element): SectionStudent[] =>
  elementsOf(parent, 'User').map(user => ({
    id: attributeOf(user, 'Id'),
    name: attributeOf(user, 'Name'),
    groupIds: user.getAttribute('GroupId') ?? '0',
  }))

// The last two columns are written because they have no default on a new installation.
const studentInsertion = (students: readonly SectionStudent[], classSectionId: string) =>
  insertion(
    'ClassSecStudents',
    ['StudId', 'StudName', 'StudClassSecId', 'GroupIds', 'isFromPlacementTest', 'status'],
    students.map(({ id, name, groupIds }) => [id, name, classSectionId, groupIds, '0', '0'] as const),
  )

const groupReplacement = (groups: readonly Element[], classSectionId: string): Sql[] => [
  sql`delete from Groups where ClassSectionID = ${classSectionId}`,
  insertion(
    'Groups',
    ['GroupId', 'GroupName', 'GroupType', 'ClassSectionID'],
    groups.map(
      group =>
        [Number(attributeOf(group, 'GroupId')), attributeOf(group, 'GroupName'), attributeOf(group, 'GroupType'), classSectionId] as const,
    ),
  ),
]
