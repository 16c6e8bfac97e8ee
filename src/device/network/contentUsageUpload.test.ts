/*
 * Runs the upload of content usage on a filled device database and checks it from both ends: the
 * histories in the spied requests, and the records left in the table. The tables are filled anew
 * before each test; a test adds only its usage records.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { elementsOf, markupAttributeOf, readXml } from '../../base/wire/xml'
import { uploadContentUsage } from '../../plugin/usage'
import { emptyDevice, fillTables, setSchoolFaults } from '../../testing/device'
import { transaction } from '../database/client'

const fetched = vi.spyOn(window, 'fetch')
const UserID = '501'

const interval = (minute: number) => ({ trackingStartTime: `2026-07-01 10:${minute}:00`, trackingEndTime: `2026-07-01 10:${minute}:30` })
/**
 * The upload joins a record to its resource by user, asset and schedule user, so these must equal
 * those of `film`. The intervals are stored as JSON text.
 */
const record = (assetID: string, ...intervals: object[]) => ({
  UserID,
  assetID,
  scheduleUserID: '0',
  trackedTime: JSON.stringify(intervals),
})
/**
 * `orderId` decides between sections that have the subject when the selected one does not.
 */
const section = (id: string, SectionName: string) => ({
  UserID,
  ClassSectionID: id,
  SectionId: id,
  SectionName,
  ClassId: '17',
  ClassName: 'VII',
  orderId: Number(id),
})
const subjectIn = (ClassSectionID: string) => ({ UserID, ClassSectionID, planclasid: '1701', subjectid: '8', subjectname: 'Maths' })
const film = { UserId: UserID, assetId: '31', scheduleUserId: '0', PlanClassId: '1701', resname: 'Ravi&#39;s & Co', Downloaded: '1' }

beforeEach(async () => {
  await Promise.all([emptyDevice(), setSchoolFaults([])])
  // Two sections have the subject and the film has two rows, so a record of asset 31 joins to four
  // rows, of which the upload must keep one.
  await fillTables({
    UserDetails: [{ UserID, OrganizationId: '7', SchoolName: 'Banyan Tree School' }],
    ClassSection: [section('1', 'Without the subject'), section('2', 'A'), section('3', 'O&#39;Brien')],
    Subject: [subjectIn('3'), subjectIn('2')],
    LessonResources: [film, { ...film, code: 'E0011' }],
  })
  fetched.mockReset()
})

const sent = (attribute: string) =>
  fetched.mock.calls
    .map(([, init]) => String(init?.body))
    .filter(body => body.includes('<ContentUsageTimeHistorys>'))
    .flatMap(body => elementsOf(readXml(/<XmlData>.*<\/XmlData>/s.exec(body)?.[0] ?? ''), 'ContentUsageTimeHistory'))
    .map(history => markupAttributeOf(history, attribute))

const waitingAssets = async () => (await transaction([sql`select assetID from ContentUsageTracking`]))[0]?.map(row => row.assetID)

// Section 3 has the subject and is taken as selected. Section 1 lacks it, so the lowest `orderId`
// among 2 and 3 wins: section 2, named A.
test.each([
  ['3', "O'Brien"],
  ['1', 'A'],
])('sends each interval once, even for two uploads at a time; with section %s selected, for section %s', async (selected, sectionName) => {
  await fillTables({ ContentUsageTracking: [record('31', interval(10), { trackingStartTime: '2026-07-01 10:20:00' })] })
  await Promise.all([uploadContentUsage(UserID, selected), uploadContentUsage(UserID, selected)])
  expect(sent('endDateTime')).toEqual(['2026-07-01 10:10:30', ''])
  expect([sent('sectionName')[0], sent('assetName')[0]]).toEqual([sectionName, "Ravi's & Co"])
  expect(await waitingAssets()).toEqual([])
})

test("drops what cannot be sent, and keeps an open book's record and those of other teachers", async () => {
  const unreadable = { ...record('31'), trackedTime: '{' }
  const kept = [record('40', { ...interval(11), endtime: 'Update' }), { ...record('41', interval(12)), UserID: '502' }]
  // The readable record of asset 31 is needed for the deletion: with no interval to send, the
  // upload returns before it deletes the unreadable and the unknown one.
  await fillTables({ ContentUsageTracking: [unreadable, record('60012', interval(13)), record('31', interval(10)), ...kept] })
  await uploadContentUsage(UserID, '2')
  expect([sent('assetId'), await waitingAssets()]).toEqual([['31'], ['40', '41']])
})

test('keeps the records if the school does not take them', async () => {
  await fillTables({ ContentUsageTracking: [record('31', interval(10))] })
  await setSchoolFaults([{ fault: 'serverError', operation: 'ContentUsageTimeHistorys' }])
  await uploadContentUsage(UserID, '2')
  expect([sent('assetId'), await waitingAssets()]).toEqual([['31'], ['31']])
})
