/*
 * Tests the database client against real workers and the browser's own file storage. Each test
 * opens a database in a folder, sends it transactions and stops its worker, which also frees the
 * lock and the files for a later start in the same folder. Some tests go behind the client's back,
 * by damaging the stored files or lowering the storage quota through the browser's debugging
 * protocol.
 */
import { expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { rowsFromColumns, unwrapOutcome } from '../../base/sql/databaseAnswer'
import { type Sql, sql } from '../../base/sql/sql'
import { waitFor } from '../../testing/waits'
import { folderIn } from '../files/storedFiles'
import { startDatabase } from './client'

/**
 * A random name keeps tests from meeting each other's tables or waiting for each other's lock.
 */
const newFolder = () => `test-${crypto.randomUUID()}`

/**
 * Each call starts a worker of its own, so two calls with the same folder act like two tabs.
 * Failures reject here, because the outcome is unwrapped.
 */
function open(folder = newFolder()) {
  const { transaction, stop } = startDatabase(folder)
  return { run: async (...statements: Sql[]) => unwrapOutcome(await transaction(statements)).map(rowsFromColumns), stop }
}

test.each<[string, Sql, object[]]>([
  [
    'a selection',
    sql`select n, t as "It's" from Numbers order by n desc`,
    [
      { n: 2, "It's": '2' },
      { n: 1, "It's": null },
    ],
  ],
  ['a selection without rows', sql`select * from Numbers where n > 5`, []],
  ['a selection that ends in a semicolon', sql`select max(N) as most from Numbers; `, [{ most: 2 }]],
  ['a pragma', sql`pragma table_info(Numbers)`, [expect.objectContaining({ name: 'n' }), expect.objectContaining({ name: 't' })]],
  ['an update', sql`update Numbers set t = ${1761234567890}`, []],
  ['a returning update', sql`update Numbers set t = ${5} where n = 1 returning n, t`, [{ n: 1, t: '5' }]],
])('answers %s with its rows', async (_, statement, rows) => {
  const { run, stop } = open()
  // The bound number 2 goes into a text column, so it is expected back as the string '2'.
  const results = await run(sql`create table Numbers (n integer, t text)`, sql`insert into Numbers values (1, null), (2, ${2})`, statement)
  expect(results.at(-1)).toEqual(rows)
  stop()
})

test('a cached query returns columns that were added after its first run', async () => {
  const { run, stop } = open()
  const all = sql`select * from T`
  await run(sql`create table T (a)`, sql`insert into T values (1)`, all)
  // The query was cached with one column, and the change comes in the same transaction as its
  // second run.
  expect(await run(sql`alter table T add b default 2`, all)).toEqual([[], [{ a: 1, b: 2 }]])
  // The last statement fails and takes column c back, after the query has been prepared with it.
  // The cache must not keep that version, so the next run has to return a and b only.
  await expect(run(sql`alter table T add c default 3`, all, sql`nonsense`)).rejects.toThrow('syntax error')
  expect(await run(all)).toEqual([[{ a: 1, b: 2 }]])
  stop()
})

test('of two tabs that start together one has the database, and a reload takes it over whole', async () => {
  const folder = newFolder()
  const tabs = [open(folder), open(folder)]
  // Either tab may win the lock. The other gives up after its waiting time, so the results are
  // checked without regard to order.
  const starts = await Promise.allSettled(tabs.map(tab => tab.run(sql`create table T (a)`, sql`insert into T values ('kept')`)))
  const reasons = starts.flatMap(start => (start.status === 'rejected' ? [start.reason.message] : []))
  expect(reasons).toEqual(['The app is open in another tab. Close it there, then try again.'])

  // The new worker asks for the lock while the winner still holds it, as after a reload. Stopping
  // the tabs releases it, and the waiting request then goes through.
  const reloaded = open(folder)
  const rows = reloaded.run(sql`select a from T`)
  for (const tab of tabs) tab.stop()
  expect(await rows).toEqual([[{ a: 'kept' }]])
  reloaded.stop()
})

/** The library finds its files by the headers before this position. */
const CONTENT_START = 4096

/**
 * Returns only files that hold more than the library's header, which leaves out the empty ones it
 * keeps in reserve.
 */
async function databaseFiles(folder: string): Promise<FileSystemFileHandle[]> {
  const files = []
  const opaque = await folderIn(await navigator.storage.getDirectory(), [folder, 'database', '.opaque'])
  for await (const file of opaque.values()) {
    if (file.kind === 'file' && (await file.getFile()).size > CONTENT_START) files.push(file)
  }
  return files
}

test('a database that cannot be read is not replaced, and the teacher learns whom to ask', async () => {
  const folder = newFolder()
  const before = open(folder)
  await before.run(sql`create table Marks (mark)`)
  before.stop()
  for (const file of await databaseFiles(folder)) {
    // The worker that has just ended may hold the file for a moment.
    const stream = await waitFor(() => file.createWritable({ keepExistingData: true }))
    // Writes 14,000 bytes right behind the header, so the library still finds the file but SQLite
    // cannot read what is in it.
    await stream.write({ type: 'write', position: CONTENT_START, data: 'damaged'.repeat(2000) })
    await stream.close()
  }
  const { run, stop } = open(folder)
  await expect(run(sql`select 1`)).rejects.toThrow('Please contact your school administrator.')
  stop()
  // The damage must still be there after the failed start: a file that was recreated would not
  // begin with these seven letters.
  const contents = await Promise.all((await databaseFiles(folder)).map(async file => (await file.getFile()).slice(CONTENT_START).text()))
  expect(contents.map(content => content.slice(0, 7))).toContain('damaged')
})

/**
 * Without a size, the call lifts the override. The quota applies to the whole origin, so tests
 * lift it in a finally block, or later tests would run out of space.
 */
const limit = (quotaSize?: number) => cdp().send('Storage.overrideQuotaForOrigin', { origin: location.origin, quotaSize })

test('a full device opens its database, and a new one says why it has none', async () => {
  const folder = newFolder()
  const before = open(folder)
  await before.run(sql`create table Marks (mark)`, sql`insert into Marks values (7)`)
  before.stop()
  await limit(1)
  try {
    const { run, stop } = open(folder)
    expect(await run(sql`select mark from Marks`)).toEqual([[{ mark: 7 }]])
    stop()
    // This opens a new folder, whose files have yet to be created, unlike those of the database
    // above.
    const first = open()
    await expect(first.run(sql`select 1`)).rejects.toThrow('free some space')
    first.stop()
  } finally {
    await limit()
  }
})

test('a full disk loses nothing that was stored', async () => {
  const { run, stop } = open()
  await run(sql`create table T (a)`, sql`insert into T values ('kept')`)
  const { usage = 0 } = await navigator.storage.estimate()
  // Leaves room for about one million bytes, too few for the text of three million characters
  // below.
  await limit(usage + 1_000_000)
  try {
    const refused = run(sql`delete from T`, sql`insert into T values (${'x'.repeat(3_000_000)})`)
    // Sent before the refused transaction has been answered, so it also shows that the deletion
    // was undone before the next request ran.
    const next = run(sql`select a from T`)
    await expect(refused).rejects.toThrow('If the device is full')
    expect(await next).toEqual([[{ a: 'kept' }]])
  } finally {
    await limit()
  }
  // The same worker must be able to write again once there is space, without a restart.
  await run(sql`insert into T values ('space again')`)
  expect(await run(sql`select a from T`)).toEqual([[{ a: 'kept' }, { a: 'space again' }]])
  stop()
})
