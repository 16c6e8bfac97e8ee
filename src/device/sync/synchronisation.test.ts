/*
 * Runs whole synchronisations on a test device, then compares what the page was told and what the
 * tables hold. A start does not wait for its run, so the tests wait for a report, a stored value
 * or a request before they look further. Faults and changes at the school are set up before the
 * request that should meet them. The helpers read the shared `reports`, which is replaced before
 * each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../../base/sql/sql'
import { encryptSenData } from '../../plugin/encryption'
import { setUserLoginDetails } from '../../plugin/storedValues'
import { refreshTeacherRecord, type SyncArgs, sync } from '../../plugin/synchronisation'
import { changeAtSchool, fillTables, setSchoolFaults, startTestDevice } from '../../testing/device'
import { failRequests, listeningPage, SERVER_FAILS, signInTeacher } from '../../testing/teacher'
import { waitFor, waitUntil } from '../../testing/waits'
import { transaction } from '../database/client'
import { storedValue, storeValue } from '../storage/storedValues'

let reports: ReturnType<typeof listeningPage>

beforeEach(async () => {
  await cookieStore.delete('school-visitor')
  await setSchoolFaults([])
  // `localStorage` outlives a test, so a record left by an earlier one would decide what the next
  // run asks for.
  localStorage.removeItem('device.synchronisation')
  startTestDevice()
  reports = listeningPage()
  await signInTeacher()
})

afterEach(async () => {
  // The spies go first, so that the sign-out and the reset of the faults run on the real
  // functions.
  vi.restoreAllMocks()
  await setUserLoginDetails('501', false)
  await setSchoolFaults([])
})

/**
 * Each report is an array of its name and its values. Without the progress, what remains is the
 * outcome, in the order in which the page heard of it.
 */
const ends = () => reports.filter(([name]) => name !== 'syncProgressUpdate')
/**
 * Resolves at once if an earlier run of the same test has already left such a report. Tests with
 * several runs therefore count the reports or empty the list in between.
 */
const end = (name: string) => waitUntil(() => ends().some(report => report[0] === name))

/**
 * Gives the first column of the first row, or undefined if the query finds no row.
 */
const firstValue = async (query: ReturnType<typeof sql>) => {
  const [[row] = []] = await transaction([query])
  return Object.values(row ?? {})[0]
}

/** Every item that the school is asked for, with the time of its last success. */
function questions() {
  const fetched = vi.spyOn(window, 'fetch')
  // Reads the calls anew each time, so one spy serves for several looks during a test.
  return () =>
    fetched.mock.calls.flatMap(([, request]) => {
      // Requests without an item, such as the one for the teacher's details, do not match and are
      // left out. An empty time means that the item has no earlier success, so the school is asked
      // for all of it.
      const [, name, time] = /<Item name="(\w+)" planClassId="\d*" time="(.*?)"/.exec(String(request?.body)) ?? []
      return name ? [{ name, isNew: time === '' }] : []
    })
}

/**
 * The first 1 asks for reports to the page, the second marks the first synchronisation after a
 * sign-in. Neither step asks for the plan of a subject.
 */
const FIRST: SyncArgs = [['SUBJECT_DETAILS', 'LEARNING_TOOL'], 1, 1]

test('fills the tables and reports its progress', async () => {
  await sync(['All'])
  await end('syncCompleted')
  expect(ends()).toEqual([['syncCompleted']])
  // The overall percentage is the sixth entry of a progress report. The other reports are shorter
  // and give undefined here.
  const percents = reports.flatMap(([, , , , , overall]) => (overall === undefined ? [] : [Number(overall)]))
  // Equal to its sorted copy, the list never falls, even when later steps add items to the run.
  expect(percents).toEqual(percents.toSorted((one, other) => one - other))
  // While items are running, the overall value is capped at 97. The 100 comes from the single
  // report at the end, which is sent only if nothing failed.
  expect(percents.at(-1)).toBe(100)
  expect(await firstValue(sql`select ClassSectionName from ClassSection where IsClassTeacher = 'Y'`)).toBe('VII-A')
  expect(await firstValue(sql`select count(*) from Subject where subjectname = 'Children&#39;s Literature'`)).toBe(2)
  expect(await firstValue(sql`select LastSyncTime from UserActivity`)).toBe('1000')
})

/** Holds the answer to the next request for the teacher's own details back until it is released. */
function holdDetails() {
  // The empty function only fills the place until the promise below is created. Its callback runs
  // at once, so `release` is the real one by the time it is returned.
  let [isHeld, release] = [false, () => {}]
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  // Taken before the spy is set, since a call to `window.fetch` from within the spy would come
  // back to the spy.
  const realFetch = window.fetch
  const requests = vi.spyOn(window, 'fetch').mockImplementation(async (...request) => {
    if (!String(request[1]?.body).includes('<users>')) return realFetch(...request)
    // Only this one request is held. A later one for the details goes straight through, which lets
    // newer details overtake it.
    requests.mockRestore()
    // The answer is fetched before the wait, so it shows the school as it was at the request and
    // not at the release.
    const answer = await realFetch(...request)
    isHeld = true
    await released
    return answer
  })
  // `isHeld` is a function because a plain value would stay at the false of this moment.
  return { isHeld: () => isHeld, release }
}

const mobileNumber = () => firstValue(sql`select MobileNo from UserDetails`)

test("nothing waits for the teacher's own details, which come later", async () => {
  // Otherwise the details that the run before has asked for could still arrive.
  await refreshTeacherRecord()
  await changeAtSchool('teacher', { mobile: '9000000000' })
  const { release } = holdDetails()
  // 'All' includes DOWNLOADED_SUBJECTS, the step at which a run asks for the details without
  // awaiting them.
  await sync(['All'])
  await end('syncCompleted')
  expect(await mobileNumber()).not.toBe('9000000000')
  release()
  await waitUntil(async () => (await mobileNumber()) === '9000000000')
})

test('details that come late do not replace newer ones', async () => {
  const { isHeld, release } = holdDetails()
  const late = refreshTeacherRecord()
  // The old answer must have been taken before the number changes, or it would already hold the
  // new one.
  await waitUntil(isHeld)
  await changeAtSchool('teacher', { mobile: '9000000001' })
  await refreshTeacherRecord()
  // The older answer arrives only after the newer details have been stored.
  release()
  await late
  expect(await mobileNumber()).toBe('9000000001')
})

test('outdates the resources of periods, which it does not bring', async () => {
  const rows = ['/storage/.Q/.Resources/.Periods/1-7/', ''].map(ExtractedDirPath => ({ ExtractedDirPath, resid: 'r', Downloaded: '1' }))
  await fillTables({ LessonResources: rows })
  await sync(['All'])
  await end('syncCompleted')
  // `group_concat` skips NULL, so a single '1' for two rows means that just one of them was
  // marked. Both would give '1,1'.
  expect(await firstValue(sql`select group_concat(isOutdated) from LessonResources where resid = 'r'`)).toBe('1')
})

test('a second start adds to the first, which then is no longer silent', async () => {
  const asked = questions()
  // The 0 makes this start silent. The next one aborts it and takes over the steps it wanted, so
  // NOTIFICATION_COUNT still comes first.
  await sync(['NOTIFICATION_COUNT'], 0)
  await sync(['NOTIFICATION_COUNT', 'DISCLAIMER'])
  await end('syncCompleted')
  expect(ends()).toEqual([['syncCompleted']])
  expect(asked().map(({ name }) => name)).toEqual(['NOTIFICATION_COUNT', 'DISCLAIMER'])
})

test("the teacher's own start does not wait for a silent one whose request hangs", async () => {
  const asked = questions()
  // Never answers, and rejects only when its signal is aborted, as a real request does.
  const hang: typeof fetch = (_, init) =>
    new Promise((_, reject) => init?.signal?.addEventListener('abort', () => reject(init.signal?.reason)))
  // This works only after `questions()`, which has put a spy in place of `fetch`.
  vi.mocked(window.fetch).mockImplementationOnce(hang)
  await sync(['NOTIFICATION_COUNT'], 0)
  // The second start must find the request already sent, or there would be nothing to hang.
  await waitUntil(() => asked().length)
  await sync(['DISCLAIMER'])
  await end('syncCompleted')
  expect(ends()).toEqual([['syncCompleted']])
  // NOTIFICATION_COUNT appears twice: once in the request that hung, and again in the new run,
  // which inherits the unfinished step.
  expect(asked().map(({ name }) => name)).toEqual(['NOTIFICATION_COUNT', 'NOTIFICATION_COUNT', 'DISCLAIMER'])
})

test('a silent synchronisation reports nothing, even after a failure', async () => {
  await setSchoolFaults([{ fault: 'accountDeactivated' }])
  await sync(['All'], 0)
  await sync(['CONTANCT_DETAILS'], 0)
  // A silent run gives the page no sign of its end. The stored event shows that the refusal has
  // been dealt with.
  await waitUntil(() => storedValue('accountEvent'))
  expect(reports).toEqual([])
})

test('a password that the teacher changes meanwhile is used at once, and is no news', async () => {
  const [Password = ''] = await encryptSenData(['changed'])
  const realFetch = window.fetch
  // The request in hand was built before the password in the table changes. The run must still
  // complete, without reporting `syncLoginPasswordChanged`.
  const requests = vi.spyOn(window, 'fetch').mockImplementationOnce(async (...request) => {
    requests.mockRestore()
    await setSchoolFaults([{ fault: 'passwordChanged' }])
    await transaction([sql`update UserDetails set Password = ${Password}`])
    return realFetch(...request)
  })
  await sync(['All'])
  await end('syncCompleted')
  expect(ends()).toEqual([['syncCompleted']])
})

/** After the first synchronisation, with one subject of class VII on the device. */
async function startWithSubject(planId: string): Promise<void> {
  await transaction([sql`delete from LicenseTracking`])
  await sync(...FIRST)
  await end('syncCompleted')
  await transaction([sql`update LicenseTracking set Downloaded = 1 where SubjectID = ${planId}`])
  // Empties the array in place. A new array would not receive the reports that the listening page
  // goes on adding to this one.
  reports.length = 0
}

const subjectsOnDevice = () =>
  firstValue(sql`select group_concat(SubjectID order by SubjectID) from LicenseTracking where Downloaded = 1 and isUserTaged = 1`)

test('a lost request is sent again', async () => {
  // Each operation fails once. A run that did not repeat both would report a failure.
  await setSchoolFaults(['Sync', 'Sync.zip'].map(operation => ({ fault: 'offline', operation, once: true })))
  await sync(['All'])
  await end('syncCompleted')
  expect(ends()).toEqual([['syncCompleted']])
})

/** From here on, the page of the first synchronisation says that all is done; the others do so a little later. */
const CONGRATULATED_PERCENT = 98

test('a subject that fails at the school is named, and holds up nothing else', async () => {
  await changeAtSchool('textEnding', { ending: " & people's health" })
  await startWithSubject('1701')
  failRequests('planClassId="1702"', SERVER_FAILS)
  await sync(['All'])
  await end('errorLogPopUp')
  const message = "This could not be fetched: Science & people's health (Class VII). Everything else is on this device."
  // The order matters: the new subjects first, then the end of the run, and what is missing last.
  expect(ends()).toEqual([
    ['subjectsChanged', expect.anything()],
    ['syncCompleted'],
    ['errorLogPopUp', message, expect.stringMatching(/^Error: PLAN 1702/)],
  ])
  expect(await subjectsOnDevice()).toBe('1701,1703,1704,1705,1706,1707')
  // With the name split off, the overall percentage is at index 4. With a failure the run stays at
  // 97 or below, so the page does not congratulate.
  expect(reports.filter(([name, ...values]) => name === 'syncProgressUpdate' && Number(values[4]) >= CONGRATULATED_PERCENT)).toEqual([])
  // One failed item does not hold back the time of the synchronisation. It is withheld only if all
  // items failed.
  expect(await firstValue(sql`select LastSyncTime from UserActivity`)).toBe('1000')
})

test('a new school year brings its own plans and subjects', async () => {
  await startWithSubject('1701')
  await changeAtSchool('schoolYear')
  await sync(['All'])
  await end('syncCompleted')
  expect(ends()).toEqual([['subjectsChanged', expect.arrayContaining(['Computer Science (Class VII)'])], ['syncCompleted']])
  // The subject downloaded before, 1701, is gone together with the old year's plans.
  expect(await subjectsOnDevice()).toBe('1721,1722,1723,1724,1725,1726,1727,1728')
})

test('a new subject is fetched silently, and the page hears of it', async () => {
  await startWithSubject('1701')
  await changeAtSchool('newSubject')
  // The list of subjects is fetched first, and only then are the missing plans worked out. That is
  // how 1708 is found within the same run.
  await sync(['SUBJECT_DETAILS', 'MISSING_SUBJECTS'], 0)
  await end('subjectsChanged')
  // A silent run does tell the page about subjects, but sends no `syncCompleted`.
  expect(ends()).toEqual([['subjectsChanged', expect.arrayContaining(['Computer Science (Class VII)'])]])
  expect(await subjectsOnDevice()).toBe('1701,1702,1703,1704,1705,1706,1707,1708')
})

test('resumes where it was interrupted', async () => {
  const failure = failRequests('name="SUBJECT_DETAILS"', SERVER_FAILS)
  await sync(...FIRST)
  await end('errorLogPopUp')
  failure.mockRestore()
  const asked = questions()
  await sync(...FIRST)
  await end('syncCompleted')
  // LEARNING_TOOL succeeded in the failed run and kept its time, so only SUBJECT_DETAILS is asked
  // for from the start.
  expect(asked().filter(({ isNew }) => isNew)).toHaveLength(1)

  // The next sign-in, or an upgrade that emptied the tables, wants everything.
  await sync(...FIRST)
  // `end('syncCompleted')` would return at once because of the run before. The third report
  // belongs to this run.
  await waitUntil(() => ends().length === 3)
  expect(asked().slice(-2)).toEqual([
    { name: 'SUBJECT_DETAILS', isNew: true },
    { name: 'LEARNING_TOOL', isNew: true },
  ])
})

const NETWORK = ['errorLogPopUp', 'No network connection please try again later', 'network']
const APPLICATION = ['errorLogPopUp', expect.stringMatching(/^Oops!/), expect.stringMatching(/^Error: SUBJECT_DETAILS/)]
/**
 * The names in the message are the same for each case, and only the log differs.
 */
const missing = (log: unknown) => ['errorLogPopUp', expect.stringMatching(/^This could not be fetched: List of subjects/), log]

// The cases with FIRST expect no `syncFailed`, since a first synchronisation reports only the
// error itself. Where only Sync.zip fails, other items arrive, so the run completes and names what
// is missing.
test.each<[fault: string, operation: string | undefined, args: SyncArgs, reports: unknown[], status?: number]>([
  ['offline', undefined, [['All']], [['syncFailed'], NETWORK]],
  ['offline', undefined, FIRST, [NETWORK]],
  ['noXml', undefined, [['All']], [['syncFailed'], NETWORK]],
  ['serverError', undefined, [['All']], [['syncFailed'], APPLICATION]],
  ['serverError', undefined, [['All']], [['syncFailed'], NETWORK], 401],
  ['offline', 'Sync.zip', [['All']], [['syncCompleted'], missing('network')]],
  ['brokenZip', 'Sync.zip', [['All']], [['syncCompleted'], missing(expect.stringMatching(/^Error: SUBJECT_DETAILS/))]],
  ['accountDeactivated', undefined, FIRST, [['syncLoginAuthFailed']]],
  ['passwordChanged', undefined, [['All']], [['syncLoginPasswordChanged']]],
])('the fault %s of %s is reported, for the arguments %j', async (fault, operation, args, wanted, status) => {
  // The operation and the status are left out, not set to undefined, when a case names none.
  await setSchoolFaults([{ fault, ...(operation && { operation }), ...(status && { status }) }])
  await sync(...args)
  await waitFor(() => expect(ends()).toEqual(wanted))
  // The log carries the text of errors to the page, and no password from a request may travel with
  // it.
  expect(JSON.stringify(reports)).not.toContain('password="')
})

test.each(['promoted', 'demoted'])('a teacher who was %s gets a first synchronisation again', async change => {
  await sync(...FIRST)
  await end('syncCompleted')
  await setSchoolFaults([{ fault: change }])
  await sync(['All'])
  await end(change === 'promoted' ? 'syncUserPromoted' : 'syncUserDemoted')
  // The school still reports the change, but a first run does not check for it. Otherwise this one
  // would be refused again.
  await sync(...FIRST)
  await waitUntil(() => ends().length === 3)
  expect(ends().at(-1)).toEqual(['syncCompleted'])
  expect(await firstValue(sql`select count(*) from ClassSection where isUserTaged = 1`)).toBe(change === 'promoted' ? 9 : 1)
})

test('after a sign-out nothing more is written', async () => {
  const readerClosed = vi.spyOn(Worker.prototype, 'terminate')
  const toWorkers = vi.spyOn(Worker.prototype, 'postMessage')
  await sync(['DISCLAIMER'])
  // The reply has arrived and is being parsed.
  const isBeingRead = () => toWorkers.mock.calls.some(([message]) => typeof message === 'string')
  // A short interval, since the sign-out has to come before the parsed reply is stored.
  await waitUntil(isBeingRead, { interval: 1 })
  await setUserLoginDetails('501', false)
  const record = localStorage.getItem('device.synchronisation')
  // The closed reader shows that the run is over, so a late write would have changed the record by
  // now.
  await waitUntil(() => readerClosed.mock.calls.length)
  expect(localStorage.getItem('device.synchronisation')).toBe(record)
})

test('runs only for a teacher who is signed in', async () => {
  const asked = questions()
  // Nothing waits for this run. The last expectation holds only if the sign-out ends it without a
  // report.
  await sync(['All'])
  await setUserLoginDetails('501', false)
  expect(await firstValue(sql`select isUserActive from UserDetails`)).toBe('0')
  const before = asked().length
  await sync(['All'])
  await end('errorLogPopUp')
  expect(asked()).toHaveLength(before)
  expect(ends()).toEqual([['syncFailed'], ['errorLogPopUp', expect.anything(), 'Error: Nobody is signed in.']])
})

test.each([
  ['its session has ended', () => changeAtSchool('sessionEnd'), NETWORK],
  ['it wants a password', () => {}, APPLICATION],
])(
  "a partner's teacher, who has no password here, is not signed out when the platform refuses her because %s",
  async (_, prepare, wanted) => {
    const [Password = ''] = await encryptSenData([''])
    await transaction([sql`update UserDetails set Password = ${Password}`])
    await prepare()
    await sync(['All'])
    await end('errorLogPopUp')
    // Neither case expects `syncLoginAuthFailed`: the refusal counts as a failed run, not as the
    // end of her account.
    expect(ends()).toEqual([['syncFailed'], wanted])
  },
)

test('the teacher is not signed out because of an earlier refusal if her account works again', async () => {
  for (const name of ['accountEvent', 'signInRefusal'] as const) storeValue(name, 'syncLoginAuthFailed')
  // The refusal comes once, so the run completes only if it tries again in spite of the stored
  // one.
  await setSchoolFaults([{ fault: 'serverError', status: 401, operation: 'Sync', once: true }])
  await sync(['NOTIFICATION_COUNT'])
  await end('syncCompleted')
  expect(ends()).toEqual([['syncCompleted']])
})
