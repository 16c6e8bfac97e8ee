/*
 * Tests how a fetched class section replaces the stored students and groups. Each test starts from
 * a reset device with the keys that the requests read, stores earlier rows, runs a fetch and then
 * looks at the tables. The earlier rows are the evidence: they go after a full reply and stay
 * after a fault or an empty one. The last test takes the path of the live class, which requests
 * and stores in two separate calls.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'
import { fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { requests, resetDevice, setKeys, setSettings } from '../../testing/screen'
import { getGroupUserDetails, replaceSectionStudents, requestSectionStudents } from './sectionStudents'

const VII_A = '17901'

beforeEach(async () => {
  await resetDevice()
  // `subjectId` and `planClassId` differ so that a test can tell which of them a request used.
  setKeys({ UserID: 501, subjectId: '1701', planClassId: '3101' })
})

const storeEarlierRows = (section: string) =>
  fillTables({
    ClassSecStudents: [{ StudId: '1', StudName: 'Left', StudClassSecId: section }],
    Groups: [{ GroupId: 1, GroupName: 'Earlier', ClassSectionID: section }],
  })
const students = () => selectRecords<Row<'ClassSecStudents'>>(sql`select * from ClassSecStudents order by Id`)
const groupNames = async () => (await selectRecords(sql`select GroupName from Groups order by Id`)).map(row => row.GroupName)

test("replaces a section's students and groups", async () => {
  await storeEarlierRows(VII_A)
  await getGroupUserDetails(VII_A)
  const stored = await students()
  expect(stored).toHaveLength(8)
  expect(stored[0]).toMatchObject({ StudId: '1790101', StudClassSecId: VII_A, GroupIds: '17901801|17901803', isFromPlacementTest: '0' })
  expect(stored[1]?.StudName).toBe("Rohan D'Souza")
  // "0" marks a student who is in no group.
  expect(stored[7]?.GroupIds).toBe('0')
  expect(await groupNames()).toEqual(['Kaveri House', 'Tunga House', "Olympiad Hopefuls '27", 'Extra Reading'])
})

test.each([
  ['a section without groups', '19901', true, 12],
  ['a section without students', '32901', true, 1],
  ['a school that manages no groups', VII_A, false, 8],
])('%s keeps the stored groups', async (_, section, isGroupManagement, studentCount) => {
  setSettings({ isGroupManagement })
  await storeEarlierRows(section)
  await getGroupUserDetails(section)
  // The count of 1 is the earlier row, since a reply without students writes nothing. The counts
  // 12 and 8 are fetched students who replaced it.
  expect(await students()).toHaveLength(studentCount)
  expect(await groupNames()).toEqual(['Earlier'])
  expect(toasts()).toEqual([])
})

test('a pre-primary class is asked for by its plan', async () => {
  setKeys({ classType: 'Pre-KG' })
  await getGroupUserDetails('31901')
  // 3101 is the `planClassId` set before each test; a request by subject would carry 1701 and not
  // match.
  expect(requests('SubjectId="3101"')).toHaveLength(1)
})

test.each([
  ['offline', 'No network connection please try again later'],
  ['brokenZip', 'Error in downloading,Please sync and download.'],
])('after the fault %s the stored students stay', async (fault, toast) => {
  await storeEarlierRows(VII_A)
  await setSchoolFaults([{ fault }])
  await getGroupUserDetails(VII_A)
  expect(toasts()).toEqual([toast])
  expect(await students()).toMatchObject([{ StudName: 'Left' }])
})

test('the live class drops students who have left, and keeps the groups of the others', async () => {
  await storeEarlierRows(VII_A)
  // This student is stored under another section, so the deletion by section misses the row. The
  // insertion then meets the same `StudId` and must update it.
  await fillTables({ ClassSecStudents: [{ StudId: '1790101', StudName: 'Earlier name', StudClassSecId: '1', GroupIds: '5' }] })
  await replaceSectionStudents(await requestSectionStudents(VII_A, '1701100'), VII_A)
  const stored = await students()
  // Eight rows mean that "Left" is gone and that the student from the other section was moved, not
  // doubled.
  expect(stored).toHaveLength(8)
  expect(stored[0]).toMatchObject({ StudName: 'Ananya Iyer', StudClassSecId: VII_A, GroupIds: '5' })
})
