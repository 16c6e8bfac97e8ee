/*
 * Runs the wrappers of the older operations against the browser's device implementation and checks
 * what they leave behind. Several tests call a wrapper and then read the stored file it produced;
 * others replace a browser property or a service method and check the result or the arguments that
 * arrive. Each test starts from an emptied device, and the cleanup afterwards undoes spies, the
 * changed address and the classroom connection, so tests do not depend on their order.
 */
import startSqlite from '@sqlite.org/sqlite-wasm'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../base/store/store'
import { storeFile } from '../device/files/fileJobs'
import { filesIn, readStoredFile } from '../device/files/storedFiles'
import { services } from '../device/services'
import { leaveClassroom } from '../device/socket/classroom'
import { emptyDevice, fillTables, setSchoolFaults } from '../testing/device'
import { loseMessages } from '../testing/loseMessages'
import { createPreloadedContentRepository } from './contentRepository'
import {
  CopyDir,
  createEvent,
  DBLogger,
  eyesOnTeacher,
  finishSecuredBrowser,
  GetPreLoadedDirectoryPath,
  isWifiAvailable,
  logTexts,
  NativeResourceDownload,
  notificationLStorage,
  RedirectToWendmark,
} from './retiredOperations'
import { dynamicSocketConnection } from './socket'
import { GetCurrentServerTime, SetRealElapsedTime } from './time'

/**
 * Kept from before the first test, because the notification test rewrites the query and the
 * cleanup has to put it back.
 */
const { href } = location
const storedText = async (path: string) => (await readStoredFile(path)).text()

beforeEach(async () => {
  await emptyDevice()
  await setSchoolFaults([])
})

afterEach(() => {
  vi.restoreAllMocks()
  history.replaceState(null, '', href)
  leaveClassroom()
})

test('the copy of the database opens in SQLite and has the latest rows', async () => {
  await fillTables({ UserDetails: [{ UserID: '501', firstName: 'Meera' }] })
  const path = await DBLogger('app.db', 'Backup')
  expect(path).toBe('/storage/Backup/app.db')
  const sqlite = await startSqlite()
  // SQLite sees only its own virtual file system, so the bytes of the copy are placed there before
  // it can be opened.
  sqlite.capi.sqlite3_js_posix_create_file('/copy.db', await (await readStoredFile(path)).arrayBuffer())
  const copy = new sqlite.oo1.DB('/copy.db')
  // This must precede the first read: without shared memory, SQLite can open a database in WAL
  // mode only under exclusive locking.
  copy.exec('pragma locking_mode = exclusive')
  expect(copy.selectValues('select firstName from UserDetails')).toEqual(['Meera'])
  copy.close()
  await expect(DBLogger('app.db', '../database')).rejects.toThrow('Not a path on this device')
})

test('a folder is copied with its subfolders, but not into itself', async () => {
  const repository = await GetPreLoadedDirectoryPath()
  expect(repository).toBe(await createPreloadedContentRepository())
  await storeFile(`${repository}/Class 7/index.html`, new Blob(['Light']))
  await CopyDir(repository, '/storage/Backup')
  expect(await storedText('/storage/Backup/Class 7/index.html')).toBe('Light')
  await expect(CopyDir(repository, `${repository}/Backup`)).rejects.toThrow('into itself')
})

test('logged texts are appended in order', async () => {
  await logTexts(['first', 'second'])
  // Only the end is anchored, so text may precede "first", but nothing may come between its line
  // break and "second".
  expect(await storedText('/storage/write.txt')).toMatch(/first\nsecond\n$/)
})

test('an event is offered as a calendar file, in which its texts cannot start a line', async () => {
  // Not awaited yet, since the promise is awaited only after the click on "Back". Months count
  // from zero, so 2 is March and the start becomes 20270305T040000Z.
  const closed = createEvent('Test; VII-A', 'Room 2', 'Bring pens\nEND:VEVENT', Date.UTC(2027, 2, 5, 4), Date.UTC(2027, 2, 5, 5))
  await expect.element(page.getByRole('button', { name: 'Save to this device' })).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).click()
  await closed
  // The line break in the notes must come out as a backslash and "n". Left raw, "END:VEVENT" would
  // stand on its own line and end the event early.
  expect((await storedText('/storage/event.ics')).split('\r\n')).toEqual(
    expect.arrayContaining([
      'DTSTART:20270305T040000Z',
      'DTEND:20270305T050000Z',
      'SUMMARY:Test\\; VII-A',
      'DESCRIPTION:Bring pens\\nEND:VEVENT',
    ]),
  )
})

test("a lesson plan's files are downloaded, and an unknown plan is a failure", async () => {
  store.set('UserID', 501)
  expect(await filesIn(await NativeResourceDownload('VII-A', '17', '170201501'))).not.toEqual([])
  await expect(NativeResourceDownload('VII-A', '17', '1')).rejects.toThrow('no files')
})

test('eyes on teacher goes to the classroom, and fails without a connection', async () => {
  const message = { action: 'eyesOnTeacher', role: 'T', businessIdentifier: 'VII-A', clientId: '', subAction: 'start' } as const
  await expect(eyesOnTeacher(message)).rejects.toThrow('not connected')
  await dynamicSocketConnection('demo.school')
  const lost = loseMessages()
  await eyesOnTeacher(message)
  expect(lost).toHaveBeenCalledWith(JSON.stringify(message))
})

test("a notification's link names its work once", async () => {
  // Keeps the existing query; if there is none, "?" starts one, and the empty pair before "&SCUID"
  // is harmless.
  history.replaceState(null, '', `${location.search || '?'}&SCUID=8501&ASSETID=31&SCID=85`)
  expect(await notificationLStorage()).toEqual([{ SCUID: '8501', ASSETID: '31', SCID: '85' }])
  expect(await notificationLStorage()).toEqual([])
})

// An unknown type counts as Wi-Fi only while online; a known cellular connection does not.
test.each([
  [true, 'wifi', true],
  [true, 'cellular', false],
  [true, undefined, true],
  [false, undefined, false],
])('online %s on a connection of type %s counts as Wi-Fi: %s', async (isOnline, type, expected) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  vi.spyOn(navigator, 'connection', 'get').mockReturnValue({ type })
  expect(await isWifiAvailable()).toBe(expected)
})

test('the clock runs on from the time that was set', async () => {
  // The clock is frozen before the time is set, so exactly 6000 - 1000 = 5000 ms pass and the
  // result is five seconds past midnight.
  const running = vi.spyOn(performance, 'now').mockReturnValue(1000)
  await SetRealElapsedTime(Date.UTC(2027, 2, 5))
  running.mockReturnValue(6000)
  expect((await GetCurrentServerTime()).currentServerTime).toBe(Date.UTC(2027, 2, 5, 0, 0, 5))
})

test('the reader app is told the book', async () => {
  const run = vi.spyOn(services.callvenderapp, 'run').mockResolvedValue(true)
  await RedirectToWendmark('meera n', '42', 'A&B')
  // The service takes one array of label and link, hence `[0][1]`. The "&" must be encoded, or it
  // would split the organisation into two parameters.
  expect(run.mock.lastCall?.[0][1]).toBe('wendmark://?org=A%26B&user=meera%20n&bookId=42')
})

test('finishing the secured browser closes the app', async () => {
  // Replaced by a stub, so the real exit does not run during the test.
  const exit = vi.spyOn(services.App, 'exit').mockResolvedValue()
  await finishSecuredBrowser()
  expect(exit).toHaveBeenCalledOnce()
})
