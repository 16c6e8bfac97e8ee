import type { ColumnName, Row } from '../../base/schema/schema'
import { insertion } from '../../base/sql/insertion'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_PARSING_XML_FAILED, failureText } from '../../base/text/messages'
import { StringToASCII } from '../../base/text/text'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { toastedFailure } from '../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { parseXmlAndDownloadZip } from './dashboardReply'

/** Asks for the teacher's class sections and subjects, and for the school's surveys. There is nothing when no answer came. */
export async function callSubjectAPI(): Promise<Element | undefined> {
  const subjects = xml`<Subjects><subject userid="${store.get('UserID')}" subjectID="" type="1"/></Subjects>`
  return parseXmlAndDownloadZip(await sendGeneralWebServiceRequest(subjects))
}

/** Where a teacher has no subjects there is none, or one without an id. */
export function hasSubjects(reply: Element): boolean {
  const [subject] = elementsOf(reply, 'subject')
  return subject !== undefined && attributeOf(subject, 'subjectid') !== ''
}

/**
 * Makes the stored class sections and subjects those of the reply. What the reply says nothing of stays as it is: colours,
 * counts, and what has been downloaded.
 */
export async function readXmlFileDashboradData(reply: Element): Promise<void> {
  if (!hasSubjects(reply)) return
  const sections = elementsOf(reply, 'ClassSection')
  await ExecArrOfQrys([
    ...replacement('ClassSection', ['ClassSectionID', 'UserID'], sections.map(sectionRow)),
    ...replacement('Subject', ['subjectid', 'ClassSectionID', 'UserID'], sections.flatMap(subjectRows)),
  ])
}

function sectionRow(section: Element): Partial<Row<'ClassSection'>> {
  const className = needed(section, 'className')
  const sectionName = attributeOf(section, 'sectionName')
  return {
    ClassSectionID: needed(section, 'id'),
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

const subjectRows = (section: Element): Partial<Row<'Subject'>>[] =>
  [...section.children].map(subject => ({
    subjectid: needed(subject, 'subjectid'),
    UserID: store.get('UserID'),
    ClassSectionID: attributeOf(section, 'id'),
    ClassId: attributeOf(section, 'ClassID'),
    classType: attributeOf(section, 'classType'),
    subjectname: StringToASCII(needed(subject, 'subjectname')),
    description: StringToASCII(attributeOf(subject, 'description')),
    planclasid: attributeOf(subject, 'planclasid'),
    bookid: attributeOf(subject, 'bookid'),
    orderId: orderOf(subject),
    isUserTaged: 1,
  }))

function needed(element: Element, attribute: string): string {
  const value = attributeOf(element, attribute)
  if (!value) throw toastedFailure(failureText(ERROR_PARSING_XML_FAILED, `${element.localName} has no ${attribute}`))
  return value
}

function orderOf(element: Element): number | null {
  const order = attributeOf(element, 'orderId')
  return order ? Number(order) : null
}

/** Makes the teacher's rows of a table the given ones. What a given row leaves empty, the stored one keeps. */
function replacement<T extends 'ClassSection' | 'Subject'>(
  table: T,
  key: readonly ColumnName<T>[],
  rows: readonly Partial<Row<T>>[],
): Sql[] {
  const columns = Object.keys(rows[0] ?? {}) as ColumnName<T>[]
  const mine = sql`UserID = ${store.get('UserID')}`
  const values = JSON.stringify(rows.map(row => Object.values(row)))
  const changes = columns.map(name).map(column => sql`${column} = coalesce(nullif(excluded.${column}, ''), ${name(table)}.${column})`)
  return [
    sql`update ${name(table)} set isUserTaged = 0 where ${mine}`,
    sql`${insertion(table, columns, values)} where true on conflict (${key.map(name)}) do update set ${changes}`,
    sql`delete from ${name(table)} where ${mine} and isUserTaged = 0`,
  ]
}
