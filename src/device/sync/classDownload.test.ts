/*
 * Drives the class download on a test device and checks both what the database holds and what the
 * page is told. Calls to the page collect in `reports`, which the helpers share: a test waits
 * until an expected call turns up there, then looks at order and counts. Emptying that array in
 * place separates the calls of one step from those of the step before. Faults come from mocked
 * requests or from settings of the test school, and both are undone after the test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { cancelSubjectDownload, getDownloadedSubjectDetails, sync } from '../../plugin/synchronisation'
import { setSchoolFaults, startTestDevice } from '../../testing/device'
import { CONNECTION_FAILS, failRequests, listeningPage, SERVER_FAILS, signInTeacher } from '../../testing/teacher'
import { waitFor, waitUntil } from '../../testing/waits'
import { transaction } from '../database/client'

const SEVEN = '17'
const SUBJECTS = 7

let reports: ReturnType<typeof listeningPage>

/** A teacher after the first synchronisation, who has no class on the device yet. */
beforeEach(async () => {
  startTestDevice()
  reports = listeningPage()
  await signInTeacher()
  // Without these rows no subject counts as downloaded. The synchronisation below must follow,
  // because the download takes its list of subjects from LicenseTracking.
  await transaction([
    sql`delete from LicenseTracking`,
    sql`delete from PrepackgedLessonPlanDownload`,
    sql`delete from PrepackgedTestDownload`,
  ])
  await sync(['SUBJECT_DETAILS'], 1, 1)
  await reported('syncCompleted')
  // Drops the calls made during the preparation, so that a test waiting for 'syncCompleted' cannot
  // match this earlier one.
  reports.length = 0
})

afterEach(async () => {
  vi.restoreAllMocks()
  // Awaited so that a download left running by a test has ended before the next test prepares its
  // device.
  await cancelSubjectDownload()
  await setSchoolFaults([])
})

/**
 * Compares only as many leading entries as are given, so `reported('updateSubjectPercentage')`
 * accepts any subject and percentage. Calls made since the array was last emptied count too, not
 * just future ones.
 */
const reported = (...wanted: unknown[]) =>
  waitFor(() => expect(reports.map(report => report.slice(0, wanted.length))).toContainEqual(wanted))

/**
 * Returns the arguments of the calls with this name, in the order they were made.
 */
const values = (name: string) => reports.flatMap(([each, ...rest]) => (each === name ? [rest] : []))

async function countOf(query: ReturnType<typeof sql>): Promise<number> {
  const [rows = []] = await transaction([query])
  return rows.length
}

/**
 * Counts a subject only if all three download marks and a synchronisation time are present. The
 * inner joins drop a subject that lacks a row in either of the other two tables.
 */
const plansOnDevice = () =>
  countOf(sql`
    select 1 from LicenseTracking
    join PrepackgedLessonPlanDownload as Lessons on Lessons.PlanClassId = SubjectID
    join PrepackgedTestDownload as Tests on Tests.PlanClassId = SubjectID
    where LicenseTracking.Downloaded = 1 and Lessons.Downloaded = 1 and Tests.Downloaded = 1 and LicenseTracking.LastSyncTime <> ''`)

test('downloads every subject of a class, and says so', async () => {
  await getDownloadedSubjectDetails(SEVEN)
  // Overall progress is capped at 99 during the run, so 100 marks the real end, and the checks
  // below need no further waiting.
  await reported('updateOverallPercentageChart', 100)
  expect(reports.at(-1)).toEqual(['updateOverallPercentageChart', 100])
  expect(values('updateOverallPercentageChart').filter(([percent]) => percent === 100)).toHaveLength(1)
  // A repeated percentage is not reported again, so seven subjects give exactly seven calls with
  // 100.
  expect(values('updateSubjectPercentage').filter(([, percent]) => percent === 100)).toHaveLength(SUBJECTS)
  expect(values('networkDownLinkSpeed')[0]).toEqual([expect.stringMatching(/^[\d.]+ [KM]B\/s$/), expect.any(Number)])
  expect(await plansOnDevice()).toBe(SUBJECTS)

  // What the lists of lessons, resources and books ask for
  const standard = sql`CreatedBy = 'standard' and TransactionType <> 'D'`
  expect(
    await countOf(sql`select 1 from LessonPlanAsset join UserDefineMetadata on LessonPlanId = packageId where TopicId = '170101'
      and LessonPlanAsset.CreatedBy = 'standard' and TransactionType <> 'D' and text like '%<E0012 %'`),
  ).toBe(2)
  const shown = sql`${standard} and IsShared = '1' and IsDisplay = 1 and PlanClassId = '1701'`
  expect(
    await countOf(
      sql`select 1 from LessonResources where ${shown} and TopicId = '170101' and WorkBookType <> 'Ebook' and AssetSubTypeCode <> 'RAB002'`,
    ),
  ).toBe(3)
  // Books are looked up with an empty TopicId, unlike the resources above, which are tied to one
  // topic.
  expect(await countOf(sql`select 1 from LessonResources where ${shown} and TopicId = '' and WorkBookType = 'Ebook'`)).toBe(1)
})

// The first value of a row is what the page gets as the last argument of 'errorLogPopUp': a fixed
// word for a lost connection, otherwise the text of the error.
test.each([
  ['network', CONNECTION_FAILS],
  [expect.stringMatching(/^Error: PLAN 1702/), SERVER_FAILS],
])('a subject that fails is named, holds up no other, and comes with the next attempt', async (log, fail) => {
  const failure = failRequests('planClassId="1702"', fail)
  await getDownloadedSubjectDetails(SEVEN)
  await reported('errorLogPopUp', 'This could not be fetched: Science (Class VII). Everything else is on this device.', log)
  // One failure among seven subjects is listed as missing. Only if all seven failed would the run
  // itself count as failed.
  expect(values('syncFailed')).toEqual([])
  expect(await plansOnDevice()).toBe(SUBJECTS - 1)

  failure.mockRestore()
  reports.length = 0
  await getDownloadedSubjectDetails(SEVEN)
  await reported('updateOverallPercentageChart', 100)
  // Subjects already on the device are reported at 100 before anything is requested, so the first
  // six calls must belong to them.
  const atOnce = values('updateSubjectPercentage').slice(0, SUBJECTS - 1)
  expect(atOnce.every(([, percent]) => percent === 100)).toBe(true)
  expect(await plansOnDevice()).toBe(SUBJECTS)
})

/** Holds back the request for one subject until the returned function is called, so that the download cannot finish. */
function holdRequestsFor(planId: string): () => void {
  // The promise's executor runs at once, so the real resolver has replaced this placeholder before
  // the function returns.
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  // Taken before the spy is installed, as the mock would otherwise call itself.
  const realFetch = window.fetch
  vi.spyOn(window, 'fetch').mockImplementation(async (address, request) => {
    if (String(request?.body).includes(`planClassId="${planId}"`)) await released
    return realFetch(address, request)
  })
  return release
}

test('after a stop nothing more is written or reported', async () => {
  const readerClosed = vi.spyOn(Worker.prototype, 'terminate')
  const release = holdRequestsFor('1701')
  await getDownloadedSubjectDetails(SEVEN)
  await reported('updateSubjectPercentage')
  // Not awaited yet: the stop resolves only when the run has ended, and the held request, which
  // does not heed the abort, could keep it from ending.
  const stopped = cancelSubjectDownload()
  release()
  await stopped
  const [complete, said] = [await plansOnDevice(), reports.length]
  expect(complete).toBeLessThan(SUBJECTS)
  // The worker that parses replies is terminated when the run's items are finished, so from then
  // on no reply can lead to another write.
  await waitUntil(() => readerClosed.mock.calls.length)
  expect([await plansOnDevice(), reports.length]).toEqual([complete, said])
})

test('after a stop no lost request is sent again, since the stop would wait for its answer', async () => {
  const loss = failRequests('planClassId="1701"', CONNECTION_FAILS)
  // Counts by request body, since the mock also sees the requests for other subjects.
  const lostRequests = () => loss.mock.calls.filter(([, request]) => String(request?.body).includes('planClassId="1701"')).length
  await getDownloadedSubjectDetails(SEVEN)
  const before = await waitUntil(lostRequests)
  await cancelSubjectDownload()
  // Can be compared at once, because the awaited stop has already seen the run end, including any
  // pause before a retry.
  expect(lostRequests()).toBe(before)
})

test('a page that opens during the download gets its progress', async () => {
  // Slows the zips down so that the download is still running when the second call below is made.
  await setSchoolFaults([{ fault: 'slow', operation: 'Sync.zip', milliseconds: 500 }])
  await getDownloadedSubjectDetails(SEVEN)
  await reported('updateSubjectPercentage', '1701', 100)
  reports.length = 0
  await getDownloadedSubjectDetails(SEVEN)
  // Needs no waiting: for a class that is already being downloaded, the stored progress is
  // reported within the call itself.
  expect(reports).toContainEqual(['updateSubjectPercentage', '1701', 100])
  await reported('updateOverallPercentageChart', 100)
})

test('the screen stays on until the end', async () => {
  const release = vi.fn()
  const request = vi.spyOn(navigator.wakeLock, 'request').mockResolvedValue({ release } as unknown as WakeLockSentinel)
  await getDownloadedSubjectDetails(SEVEN)
  await waitUntil(() => request.mock.calls.length)
  expect(release).not.toHaveBeenCalled()
  await reported('updateOverallPercentageChart', 100)
  // The run lets the screen sleep before it reports 100, so the release has happened by now.
  expect(release).toHaveBeenCalledOnce()
})

test('a later synchronisation of everything leaves a downloaded file alone', async () => {
  await getDownloadedSubjectDetails(SEVEN)
  await reported('updateOverallPercentageChart', 100)
  // Sets up a file that is on the device under an outdated name. The empty time makes the next
  // synchronisation request the whole subject again, so its row arrives anew.
  await transaction([
    sql`update LessonResources set Downloaded = '1', respath = 'on/device.mp4', resname = 'old' where resid = '17010101'`,
    sql`update LicenseTracking set LastSyncTime = '' where SubjectID = '1701'`,
  ])
  await sync(['All'])
  await reported('syncCompleted')
  const [rows] = await transaction([sql`select distinct Downloaded, respath, resname from LessonResources where resid = '17010101'`])
  // The name comes from the school's new row, while the mark and the path on the device survive.
  expect(rows).toEqual([{ Downloaded: '1', respath: 'on/device.mp4', resname: 'Below zero in the mountains' }])
})
