/*
 * Fetches the teacher's class sections and subjects and brings the stored rows into line with
 * them. `callSubjectAPI` gets the document, which the caller passes to `readXmlFileDashboradData`;
 * there the entries are filtered, turned into rows and handed to `replaceRows`. That function
 * works with the mark `isUserTaged`: it sets the teacher's rows to 0, the upsert sets the listed
 * ones to 1, and whatever is still 0 is deleted. The three statements must run in this order.
 */
import type { ColumnName, Row } from '../../base/schema/schema'
import { insertion } from '../../base/sql/insertion'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { StringToASCII } from '../../base/text/text'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { parseXmlAndDownloadZip } from './dashboardReply'

/** Fetches the teacher's class sections, subjects and surveys. Returns undefined on failure. */
export async function callSubjectAPI(): Promise<Element | undefined> {
  const subjects = xml`<Subjects><subject userid="${store.get('UserID')}" subjectID="" type="1"/></Subjects>`
  return parseXmlAndDownloadZip(await sendGeneralWebServiceRequest(subjects))
}

/**
 * One subject with id and name, in a section with id and class name, is enough.
 */
export const hasSubjects = (reply: Element) => sectionsIn(reply).some(section => subjectsIn(section).length > 0)

// An entry without id or name is left out. A section without subjects may hold one.
const sectionsIn = (reply: Element) => elementsOf(reply, 'ClassSection').filter(hasAttributes('id', 'className'))
/**
 * Takes the direct children whatever their tag, so the two attributes alone make an entry a
 * subject.
 */
const subjectsIn = (section: Element) => [...section.children].filter(hasAttributes('subjectid', 'subjectname'))

/**
 * An empty attribute counts as missing, but the text "0" passes.
 */
const hasAttributes =
  (...names: string[]) =>
  (element: Element) =>
    names.every(name => attributeOf(element, name))

/**
 * Replaces the stored class sections and subjects with the reply's. Columns that it does not cover are kept: colours,
 * counts and download state.
 */
export async function readXmlFileDashboradData(reply: Element): Promise<void> {
  // An empty list would otherwise delete all the teacher's subjects. The check also gives
  // `replaceRows` at least one row for both tables.
  if (!hasSubjects(reply)) return
  const sections = sectionsIn(reply)
  await ExecArrOfQrys([
    ...replaceRows('ClassSection', ['ClassSectionID', 'UserID'], sections.map(sectionRow)),
    ...replaceRows('Subject', ['subjectid', 'ClassSectionID', 'UserID'], sections.flatMap(subjectRows)),
  ])
}

function sectionRow(section: Element): Partial<Row<'ClassSection'>> {
  const className = attributeOf(section, 'className')
  const sectionName = attributeOf(section, 'sectionName')
  return {
    ClassSectionID: attributeOf(section, 'id'),
    UserID: store.get('UserID'),
    ClassSectionName: `${className}-${sectionName}`,
    ClassName: className,
    SectionName: sectionName,
    IsClassTeacher: attributeOf(section, 'classTeacher'),
    ClassId: attributeOf(section, 'ClassID'),
    SectionId: attributeOf(section, 'SectionID'),
    orderId: orderOf(section),
    isUserTaged: 1,
  }
}

/**
 * The section's id is part of the key, so a subject taught in two sections yields two rows.
 */
const subjectRows = (section: Element): Partial<Row<'Subject'>>[] =>
  subjectsIn(section).map(subject => ({
    subjectid: attributeOf(subject, 'subjectid'),
    UserID: store.get('UserID'),
    ClassSectionID: attributeOf(section, 'id'),
    ClassId: attributeOf(section, 'ClassID'),
    classType: attributeOf(section, 'classType'),
    subjectname: StringToASCII(attributeOf(subject, 'subjectname')),
    description: StringToASCII(attributeOf(subject, 'description')),
    planclasid: attributeOf(subject, 'planclasid'),
    bookid: attributeOf(subject, 'bookid'),
    orderId: orderOf(subject),
    isUserTaged: 1,
  }))

/**
 * Null lets the upsert keep the stored order. `Number('')` would be 0 and overwrite it.
 */
function orderOf(element: Element): number | null {
  const order = attributeOf(element, 'orderId')
  return order ? Number(order) : null
}

/** Returns statements that upsert the given rows and delete the teacher's other rows. Empty values do not overwrite stored ones. */
function replaceRows<T extends 'ClassSection' | 'Subject'>(
  table: T,
  key: readonly ColumnName<T>[],
  rows: readonly Partial<Row<T>>[],
): Sql[] {
  // The first row supplies the columns for all rows, so the row builders must return the same keys
  // in the same order for every element.
  const columns = Object.keys(rows[0] ?? {}) as ColumnName<T>[]
  // Limits both the untagging and the deletion to this teacher, as other teachers' rows can share
  // the tables.
  const mine = sql`UserID = ${store.get('UserID')}`
  const values = JSON.stringify(rows.map(row => Object.values(row)))
  // `excluded` is the incoming row. An incoming '' becomes null and `coalesce` falls back to the
  // stored value: "Mathematics" replaces "Maths", but an empty description leaves the old one.
  const changes = columns.map(name).map(column => sql`${column} = coalesce(nullif(excluded.${column}, ''), ${name(table)}.${column})`)
  return [
    sql`update ${name(table)} set isUserTaged = 0 where ${mine}`,
    sql`${insertion(table, columns, values)} where true on conflict (${key.map(name)}) do update set ${changes}`,
    sql`delete from ${name(table)} where ${mine} and isUserTaged = 0`,
  ]
}
