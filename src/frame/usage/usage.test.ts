/*
 * Checks usage tracking against a test device, by the rows in ApplicationUsageTracking, the
 * store's flags and the number of requests sent. Every test starts with an empty device, a
 * signed-in user and tracking switched on, then adds its own faults, cached modules or open row.
 * With no modules cached, the first tracked start has to ask the platform.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Row } from '../../base/schema/schema'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords } from '../../database/access'
import { services } from '../../device/services'
import { emptyDevice, fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { waitFor } from '../../testing/waits'
import { closeStaleUsageRecord, endApplicationUsageTracking, startApplicationUsageTracking } from './usage'

const send = vi.spyOn(services.WS1, 'WS1')

beforeEach(async () => {
  await emptyDevice()
  store.set('UserID', 501)
  store.set('organizationId', 7)
  store.set('isApplicationUsageTrackingRequired', 1)
  send.mockClear()
})

afterEach(() => setSchoolFaults([]))

const records = () => selectRecords<Row<'ApplicationUsageTracking'>>(sql`select * from ApplicationUsageTracking`)

test('records the use of a page until it is left, and the school gets the record', async () => {
  await startApplicationUsageTracking('lessonPlan.html')
  expect(await records()).toMatchObject([
    { UserId: '501', ModuleName: 'Mobile-Teacher Lesson Plan', ModuleId: '43', ParentId: '40', EndDateTime: '' },
  ])
  await endApplicationUsageTracking()
  expect(store.get('trackingStatus')).toBe('0')
  // The upload is started but not awaited, so the row disappears some time after the call returns.
  await waitFor(async () => expect(await records()).toEqual([]))
})

test('asks for the modules once, and again when that failed', async () => {
  await setSchoolFaults([{ fault: 'offline', once: true }])
  await startApplicationUsageTracking('dashboard.html')
  expect(await records()).toEqual([])
  await startApplicationUsageTracking('dashboard.html')
  await startApplicationUsageTracking('reports.html')
  expect(await records()).toHaveLength(2)
  // The failed start is one request, the second start the other. That reply also held the code for
  // `reports.html`, which then comes from the cache.
  expect(send).toHaveBeenCalledTimes(2)
})

test('after an update without a network, the earlier modules count without a complaint until the school sends them again', async () => {
  store.set('modulesObj', JSON.stringify({ 'dashboard.html': { moduleName: 'Dashboard', moduleId: '9', parentId: '8' } }))
  store.set('areModulesOutdated', true)
  await setSchoolFaults([{ fault: 'offline', once: true }])
  await startApplicationUsageTracking('dashboard.html')
  expect(toasts()).toEqual([])
  await startApplicationUsageTracking('dashboard.html')
  await startApplicationUsageTracking('dashboard.html')
  // Offline, the first start falls back to the cached 9 and leaves the outdated mark. The second
  // fetches 41 and clears the mark, so the third needs no request.
  expect((await records()).map(({ ModuleId }) => ModuleId)).toEqual(['9', '41', '41'])
  expect(send).toHaveBeenCalledTimes(2)
})

test('usage is recorded even if the device fails to store the modules, which are sent again', async () => {
  // The reply has been read by then, so the first start still gets its module, but `modulesObj`
  // stays unset and the second start asks again.
  vi.spyOn(services.StoreToSharedPreferences, 'ModuleCodes').mockRejectedValueOnce(new Error('full'))
  await startApplicationUsageTracking('dashboard.html')
  await startApplicationUsageTracking('reports.html')
  expect(await records()).toHaveLength(2)
  expect(send).toHaveBeenCalledTimes(2)
})

test('records nothing where the school does not want it', async () => {
  store.set('isApplicationUsageTrackingRequired', 0)
  await startApplicationUsageTracking('dashboard.html')
  expect(await records()).toEqual([])
  expect(send).not.toHaveBeenCalled()
})

// With a start at 09:00, a last sight at 16:20 is kept, while 08:00 is raised to 09:00, so no
// record ends before it starts.
test.each([
  ['2024/03/05 16:20:00', '2024/03/05 16:20:00'],
  ['2024/03/05 08:00:00', '2024/03/05 09:00:00'],
])('a record that a closed browser left open, last seen at %s, ends at %s', async (leftAppAt, end) => {
  // Without `once` the fault lasts, so the closed row is not uploaded and removed before it is
  // read.
  await setSchoolFaults([{ fault: 'offline' }])
  await fillTables({
    ApplicationUsageTracking: [{ UserId: '501', StartDateTime: '2024/03/05 09:00:00', EndDateTime: '', trackingStatus: '1' }],
  })
  // The row was inserted directly, so the flag that a start sets is needed here; without it the
  // close does nothing.
  store.set('trackingStatus', 1)
  store.set('leftAppAt', leftAppAt)
  await closeStaleUsageRecord()
  expect(await records()).toMatchObject([{ EndDateTime: end }])
})
