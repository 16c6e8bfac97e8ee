import { insertion } from '../../../base/sql/insertion'
import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { xml } from '../../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { requestPlacementList } from '../../../flows/assigning/placementSections'

export interface Section {
  /** `ClassSectionID`. Quizzes and placement tests use `sectionId` instead. */
  id: string
  name: string
  classId: string
  className: string
  sectionId: string
  /** The own id of the current plan's subject; only among the sections of a plan. */
  subjectId?: string
}

export interface Student {
  id: string
  name: string
  groupIds: readonly string[]
}

export type GroupKind = 'ClassTeacher' | 'MyGroup'

export interface Group {
  id: string
  name: string
  kind: GroupKind
}

/** Selects among the teacher's current sections. */
async function selectSections(columns: Sql, source: Sql): Promise<Section[]> {
  const sections = await selectRecords<Section>(sql`
    select distinct ClassSection.ClassSectionID as id, ClassSectionName as name, ClassSection.ClassId as classId,
      ClassName as className, SectionId as sectionId ${columns}
    from ClassSection ${source} and ClassSection.UserID = ${store.get('UserID')} and ClassSection.isUserTaged = 1
    order by ClassSectionName`)
  return sections.map(section => ({ ...section, name: ASCIIToString(section.name), className: ASCIIToString(section.className) }))
}

const WITH_SUBJECTS = sql`join Subject using (ClassSectionID, UserID) where Subject.isUserTaged = 1`

/** The sections of a class in which the teacher has a plan. */
export const sectionsOfPlan = (classId: string, planId: string) =>
  selectSections(sql`, subjectid as subjectId`, sql`${WITH_SUBJECTS} and ClassSection.ClassId = ${classId} and planclasid = ${planId}`)

export const sectionsOfClass = (classId: string) => selectSections(sql``, sql`where ClassId = ${classId}`)

/** The sections of all classes in which the teacher has a subject. */
export const taughtSections = () =>
  selectSections(
    sql``,
    sql`${WITH_SUBJECTS} and (Subject.UserID, Subject.ClassId, planclasid)
      in (select UserID, ClassId, SubjectID from LicenseTracking where isUserTaged = 1)`,
  )

/** Returns the chosen plan if it is one of the pre-primary section's, else the plan of the section's first theme. */
export async function prePrimaryPlan(classSectionId: string, chosenPlanId: string): Promise<string | undefined> {
  const userId = store.get('UserID')
  const ofSection = sql`select planclasid from Subject where UserID = ${userId} and ClassSectionID = ${classSectionId} and isUserTaged = 1`
  const [plan] = await selectRecords<{ id: string }>(sql`
    select planclasid as id, 0 as place from (${ofSection}) where planclasid = ${chosenPlanId}
    union all select cast(PlanClassId as text), Theme.ID from Theme where UserID = ${userId} and PlanClassId in (${ofSection})
    order by place limit 1`)
  return plan?.id
}

export async function storedStudents(classSectionId: string): Promise<Student[]> {
  const rows = await selectRecords<{ id: string; name: string; groupIds: string | null }>(sql`
    select StudId as id, StudName as name, GroupIds as groupIds from ClassSecStudents
    where StudClassSecId = ${classSectionId} order by StudName collate nocase`)
  return rows.map(row => ({ ...row, groupIds: row.groupIds?.split('|') ?? [] }))
}

export const storedGroups = (classSectionId: string) =>
  selectRecords<Group>(sql`
    select cast(GroupId as text) as id, GroupName as name, GroupType as kind from Groups
    where ClassSectionID = ${classSectionId} order by GroupName collate nocase`)

/** Not begun, begun and submitted. */
const ASSIGNED_STATUSES = [0, 1, 2]

/** Fetches, stores and returns a section's students for a placement test. Shows a toast and throws after a failure. */
export async function callAssignPTForIndividualAPI({ className, sectionId }: Section, scheduleDetailId: string) {
  const section = xml`className="${className}" sectionId="${sectionId}" organizationId="${store.get('organizationId')}"`
  const test = xml`assetId="${store.get('assetid')}" scheduleDetailId="${scheduleDetailId}"`
  const listed = await requestPlacementList('AssignPTForIndividual', xml`${section} ${test}`, 'AssignIndividual')
  const rows = listed.map(item => [item('userId'), `${item('firstName')} ${item('lastName')}`, item('status'), '1'] as const)
  await ExecArrOfQrys([
    sql`delete from ClassSecStudents where isFromPlacementTest = '1'`,
    insertion('ClassSecStudents', ['StudId', 'StudName', 'status', 'isFromPlacementTest'], rows),
  ])
  const stored = await selectRecords<{ id: string; name: string; status: string }>(sql`
    select StudId as id, StudName as name, status from ClassSecStudents where isFromPlacementTest = '1' order by StudName collate nocase`)
  return stored.map(({ status, ...student }) => ({ ...student, isAssigned: ASSIGNED_STATUSES.includes(Number.parseInt(status, 10)) }))
}
