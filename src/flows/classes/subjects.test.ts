/*
 * Takes the school's class and subject lists into the `ClassSection` and `Subject` tables and
 * checks the rows that result. `callSubjectAPI` fetches the document and
 * `readXmlFileDashboradData` writes it; several tests skip the fetch and hand a small document to
 * `read`. One test covers `fetchNewSubjects`, which compares such a document with
 * `LicenseTracking`. The last cases set faults, so that the fetch ends without a document. The
 * tests start from an emptied device with teacher 501 in the store.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { TableName } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { readXml } from '../../base/wire/xml'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { emptyDevice, fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { fetchNewSubjects } from './newSubjects'
import { callSubjectAPI, readXmlFileDashboradData } from './subjects'

const UserID = '501'

beforeEach(async () => {
  await emptyDevice()
  await setSchoolFaults([])
  store.set('UserID', UserID)
})

const rowsOf = (table: TableName, order: 'subjectid' | 'ClassSectionID') =>
  selectRecords(sql`select * from ${name(table)} order by ${name(order)}`)

const read = (sections: string) => readXmlFileDashboradData(readXml(`<ResponseData>${sections}</ResponseData>`).documentElement)

test("stores the school's classes and subjects with everything that the selectors ask for", async () => {
  const reply = await callSubjectAPI()
  if (reply) await readXmlFileDashboradData(reply)
  expect(await rowsOf('ClassSection', 'ClassSectionID')).toContainEqual(
    expect.objectContaining({ ClassSectionName: 'VII-A', IsClassTeacher: 'Y', ClassName: 'VII', ClassId: '17', isUserTaged: 1 }),
  )
  // Subject names are stored with the apostrophe as a character reference, so a query by name has
  // to use that form.
  expect(await rowsOf('Subject', 'subjectid')).toContainEqual(
    expect.objectContaining({ subjectname: 'Children&#39;s Literature', classType: 'Primary', ClassId: '17', orderId: 5, isUserTaged: 1 }),
  )
})

test('updates what the reply contains, keeps the rest, and drops what it no longer lists, section by section', async () => {
  // The reply below gives none of these three values. Colour and download state are not among the
  // written columns; `orderId` is, but arrives as null, so the stored 3 stays.
  const subject = { UserID, subjectBGColor: '#1e3a8a', Downloaded: 1, orderId: 3 }
  // Section 9 of teacher 501 is missing from the reply and must go, although it is tagged 1
  // beforehand. Subject 20 is stored under sections 1 and 2 but listed only under 2, so just the
  // row of section 1 goes. The rows of teacher 502 must survive.
  await fillTables({
    ClassSection: [
      { UserID, ClassSectionID: '1', ClassSectionName: 'VI-A', isClassLevelBooksEnabled: 1 },
      { UserID, ClassSectionID: '9', ClassSectionName: 'IX-A', isUserTaged: 1 },
      { UserID: '502', ClassSectionID: '9', ClassSectionName: 'IX-A' },
    ],
    Subject: [
      { ...subject, subjectid: '10', ClassSectionID: '1', subjectname: 'Maths' },
      { ...subject, subjectid: '20', ClassSectionID: '1' },
      { ...subject, subjectid: '20', ClassSectionID: '2' },
      { ...subject, UserID: '502', subjectid: '30', ClassSectionID: '1' },
    ],
  })
  await read(`
    <ClassSection id="1" className="VII" sectionName="A" classTeacher="N"><subject subjectid="10" subjectname="Mathematics"/></ClassSection>
    <ClassSection id="2" className="VIII" sectionName="A" classTeacher="N"><subject subjectid="20" subjectname="Science"/></ClassSection>`)
  expect(await rowsOf('ClassSection', 'ClassSectionID')).toMatchObject([
    { ClassSectionName: 'VII-A', isClassLevelBooksEnabled: 1, isUserTaged: 1 },
    { ClassSectionName: 'VIII-A' },
    { UserID: '502' },
  ])
  expect(await rowsOf('Subject', 'subjectid')).toMatchObject([
    { ...subject, ClassSectionID: '1', subjectname: 'Mathematics', isUserTaged: 1 },
    { ...subject, ClassSectionID: '2', subjectname: 'Science' },
    { UserID: '502' },
  ])
})

test.each([
  ['lists no subject', '<ClassSection id="1" className="VII" sectionName="A"/>'],
  ['lists a subject without id', '<ClassSection id="1" className="VII"><subject subjectid=""/></ClassSection>'],
])('a reply that %s changes nothing', async (_, sections) => {
  // Without the early return for a reply that has no usable subject, the stored section 9 and
  // subject 90 would count as no longer listed and be deleted.
  await fillTables({ ClassSection: [{ UserID, ClassSectionID: '9' }], Subject: [{ UserID, ClassSectionID: '9', subjectid: '90' }] })
  await read(sections)
  expect(await rowsOf('ClassSection', 'ClassSectionID')).toMatchObject([{ ClassSectionID: '9' }])
  expect(await rowsOf('Subject', 'subjectid')).toMatchObject([{ subjectid: '90' }])
})

test('leaves out only the entries without id or name', async () => {
  // Section 1 stays although its only subject is dropped. The second section has no id, so subject
  // 5 goes with it. In section 2, subject 10 lacks a name and only 20 is left.
  await read(`
    <ClassSection id="1" className="VI" sectionName="A"><subject subjectid="" subjectname=""/></ClassSection>
    <ClassSection id="" className="" sectionName=""><subject subjectid="5" subjectname="Science"/></ClassSection>
    <ClassSection id="2" className="VII" sectionName="A"><subject subjectid="10"/><subject subjectid="20" subjectname="Science"/></ClassSection>`)
  expect(await rowsOf('ClassSection', 'ClassSectionID')).toMatchObject([{ ClassSectionName: 'VI-A' }, { ClassSectionName: 'VII-A' }])
  expect(await rowsOf('Subject', 'subjectid')).toMatchObject([{ subjectid: '20' }])
})

test('a section without subjects is not taken for one with a new subject', async () => {
  // Class 6 has to be on the device, because a subject counts as missing only in a class that is
  // already there.
  await fillTables({ LicenseTracking: [{ UserID, ClassId: '6', SubjectID: '1601', Downloaded: 1 }] })
  const sync = vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  const section = (planId: string) =>
    readXml(`<ResponseData><ClassSection ClassID="6"><subject planclasid="${planId}"/></ClassSection></ResponseData>`).documentElement
  // An empty `planclasid` stands for no subject, so nothing is fetched; 1602 is a real id that
  // `LicenseTracking` lacks, so it starts one synchronisation.
  await fetchNewSubjects(section(''))
  expect(sync).not.toHaveBeenCalled()
  await fetchNewSubjects(section('1602'))
  expect(sync).toHaveBeenCalledOnce()
})

// Faults in the request itself stay silent here, while faults in the zip download show one toast
// before `parseXmlAndDownloadZip` turns the failure into undefined.
test.each([
  ['no connection', { fault: 'offline', operation: 'Subjects' }, []],
  ['a reply that is no XML', { fault: 'noXml', operation: 'Subjects' }, []],
  ['a zip that does not come', { fault: 'offline', operation: 'Subjects.zip' }, [expect.stringMatching(/^Error: /)]],
  ['a damaged zip', { fault: 'brokenZip', operation: 'Subjects.zip' }, [expect.stringMatching(/^Error: /)]],
])('%s returns no reply', async (_, fault, messages) => {
  await setSchoolFaults([fault])
  expect(await callSubjectAPI()).toBeUndefined()
  expect(toasts()).toEqual(messages)
})
