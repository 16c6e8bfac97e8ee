import type { Row } from '../../base/schema/schema'
import { type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { hasRows, selectRecords } from '../../database/access'

/** A class section that the teacher teaches, "VII-A". */
export interface ClassSection {
  id: string
  name: string
  /** Whether the teacher is this section's class teacher. */
  isClassTeacher: boolean
  classId: string
  /** "VII" */
  className: string
  hasClassLevelBooks: boolean
}

export interface Subject {
  id: string
  name: string
  /** Id of the subject's plan for this class, which all content references. */
  planId: string
}

/** A dropdown's items and its last selection, which is undefined if that item is no longer offered. */
interface Choice<Item> {
  items: Item[]
  selected: Item | undefined
}

interface ClassSetUp {
  /** Whether one of the teacher's classes has not been downloaded yet. */
  isSetUpPending: boolean
}

/**
 * Returns the class sections for `DashboardNew`, with the stored or else the first one selected. While a download is
 * pending, only sections with downloaded content are listed.
 */
export async function populateClassSecDrp(): Promise<Choice<ClassSection> & ClassSetUp> {
  // Plans of earlier years stay listed, but she no longer teaches by them.
  const plans = sql`from LicenseTracking where UserID = ${store.get('UserID')} and isUserTaged = 1`
  const isPending = sql`exists (select 1 ${plans} and Downloaded = 0)`
  const [[setUp], items] = await Promise.all([
    selectRecords<{ isPending: number }>(sql`select ${isPending} as isPending`),
    classSections(sql`not ${isPending} or ClassId in (select ClassId ${plans} and Downloaded = 1)`),
  ])
  return { items, selected: byId(items, store.get('ClassSectionId')) ?? items[0], isSetUpPending: setUp?.isPending === 1 }
}

/** Returns the class sections for the classic dashboard and for managing work, downloaded or not. */
export async function populateClassSecDrpForAssign(): Promise<Choice<ClassSection>> {
  const items = await classSections(sql`true`)
  return { items, selected: byId(items, store.get('ClassSectionIdDropDown')) }
}

async function classSections(condition: Sql): Promise<ClassSection[]> {
  const userId = store.get('UserID')
  const rows = await selectRecords<Row<'ClassSection'>>(sql`
    select * from ClassSection
    where UserID = ${userId} and isUserTaged = 1 and ClassId in (select ClassId from Subject where UserID = ${userId}) and (${condition})
    order by ClassSectionName`)
  return rows.map(row => ({
    id: row.ClassSectionID ?? '',
    name: ASCIIToString(row.ClassSectionName),
    isClassTeacher: row.IsClassTeacher === 'Y',
    classId: row.ClassId ?? '',
    className: ASCIIToString(row.ClassName),
    hasClassLevelBooks: row.isClassLevelBooksEnabled === 1,
  }))
}

/** The condition for the signed-in teacher's rows of the class sections that they have now, in any table of schedules. */
export const inCurrentSections = () => sql`UserID = ${store.get('UserID')}
  and ClassSectionID in (select ClassSectionID from ClassSection where UserID = ${store.get('UserID')} and isUserTaged = 1)`

/** Returns the subjects of the class section chosen in the dropdown. */
export async function populateSubjectDrp(): Promise<Choice<Subject>> {
  const rows = await selectRecords<Row<'Subject'>>(sql`
    select * from Subject
    where UserID = ${store.get('UserID')} and ClassSectionID = ${store.get('ClassSectionIdDropDown')} and isUserTaged = 1
    order by orderId`)
  const items = rows.map(row => ({
    id: row.subjectid ?? '',
    name: ASCIIToString(row.subjectname),
    planId: row.planclasid ?? '',
  }))
  return { items, selected: byId(items, store.get('subjectIdDropDown')) }
}

export const hasAnySubject = () => hasRows(sql`Subject where UserID = ${store.get('UserID')}`)

const byId = <Item extends { id: string }>(items: readonly Item[], id: string) => items.find(item => item.id === id)
