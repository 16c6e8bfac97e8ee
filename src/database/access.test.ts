/*
 * Checks reading, writing and failing through the table helpers on a test device. Before each test
 * the page is emptied and `Groups` and `Topic` lose their rows; the test then adds its own through
 * the helpers or `fillTables`. Failures are read from the page, as a toast or dialog, and from the
 * rejected promise.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../base/failure'
import { log } from '../base/log'
import { sql } from '../base/sql/sql'
import { fillTables, startTestDevice } from '../testing/device'
import { waitUntil } from '../testing/waits'
import {
  deleteRecordsFromTable,
  ExecArrOfQrys,
  insertRecordsToTable,
  insertUniqueRecordsToTable,
  modifyTable,
  selectRecords,
  selectRecordsFromTable,
  updateRecordToTable,
} from './access'

startTestDevice()

beforeEach(async () => {
  // `toast` takes the first match in the page, so one left by an earlier test would be read
  // instead.
  document.body.replaceChildren()
  await fillTables({})
  await deleteRecordsFromTable('Groups', sql``)
  await deleteRecordsFromTable('Topic', sql``)
})

/**
 * The helper puts `where` before a condition, so an ordering alone needs the true condition `1` in
 * front of it.
 */
const groups = () =>
  selectRecordsFromTable<{ GroupId: number; GroupName: string }>('Groups', sql`GroupId, GroupName`, sql`1 order by GroupId`)
const toast = () => document.querySelector('.toast')?.textContent

test('returns inserted rows in the requested order, with the declared column names', async () => {
  await insertRecordsToTable(
    'Topic',
    ['TopicID', 'TopicTitle', 'ParentId'],
    [
      ['10', 'it\'s "5" < 6; ಕನ್ನಡ', 0],
      [9, null, 10],
    ],
  )
  // The string form lists its values in column order. `5.0` stays the text '5.0' in `TopicID` but
  // becomes the number 5 in `ParentId`.
  await insertRecordsToTable('Topic', ['TopicID', 'TopicTitle', 'ParentId'], `5.0, 'plain', 5.0`)
  expect(await selectRecords(sql`select TOPICID, topicTitle, ParentId from Topic order by ID desc`)).toEqual([
    { TopicID: '5.0', TopicTitle: 'plain', ParentId: 5 },
    { TopicID: '9', TopicTitle: null, ParentId: 10 },
    { TopicID: '10', TopicTitle: 'it\'s "5" < 6; ಕನ್ನಡ', ParentId: 0 },
  ])
  const [first] = await selectRecords(sql`select * from Topic limit 1`)
  expect(first).toMatchObject({ TopicID: '10', orderString: '', themeId: null })
})

test('calls take effect in the order in which they are made', async () => {
  void insertRecordsToTable(
    'Groups',
    ['GroupId', 'GroupName'],
    [
      [1, 'a'],
      [2, 'b'],
    ],
  )
  void updateRecordToTable('Groups', sql`GroupName = ${'c'}`, sql`GroupId = ${2}`)
  // Started between the update and the deletion but awaited last: it must still see group 1, and
  // the new name of group 2.
  const between = groups()
  void deleteRecordsFromTable('Groups', sql`GroupId in (${[1, 3]})`)
  expect(await groups()).toEqual([{ GroupId: 2, GroupName: 'c' }])
  expect(await between).toEqual([
    { GroupId: 1, GroupName: 'a' },
    { GroupId: 2, GroupName: 'c' },
  ])
})

// Both inserts name only two columns. Replacing row 1 drops the whole old row, so its `GroupType`
// is lost and reads as ''; ignoring the duplicate leaves 'old' and 'kept'.
test.each([
  ['a plain insert replaces the stored row', insertRecordsToTable, 'new', ''],
  ['a unique insert keeps it', insertUniqueRecordsToTable, 'old', 'kept'],
])('with a duplicate key, %s', async (_, insert, name, type) => {
  await fillTables({ Groups: [{ GroupId: 1, GroupName: 'old', GroupType: 'kept' }] })
  await insert(
    'Groups',
    ['GroupId', 'GroupName'],
    [
      [1, 'new'],
      [2, 'other'],
    ],
  )
  expect(await selectRecords(sql`select GroupName, ifnull(GroupType, '') as type from Groups order by GroupId`)).toEqual([
    { GroupName: name, type },
    { GroupName: 'other', type: '' },
  ])
})

// The list of statements reports 'select' because `ExecArrOfQrys` uses the selection message. Its
// first statement would empty `Groups`, so the surviving row shows the rollback. The bad insert
// row holds NaN, from `Number('x')`, and the valid row 2 must not be stored either. That case uses
// the unique insert, which reports by toast and not by an alert that waits.
test.each([
  ['a selection', 'select', 'no such column: Missing', () => selectRecords(sql`select Missing from Groups`)],
  ['a list of statements', 'select', 'no such table: Nowhere', () => ExecArrOfQrys([sql`delete from Groups`, sql`delete from Nowhere`])],
  ['an update', 'update', 'no such column: Missing', () => updateRecordToTable('Groups', sql`GroupName = 'x'`, sql`Missing = 1`)],
  ['a deletion', 'delete', 'no such column: Missing', () => deleteRecordsFromTable('Groups', sql`Missing = 1`)],
  [
    'an insert with one bad row',
    'insert',
    'The values of a row do not fit its columns.',
    () =>
      insertUniqueRecordsToTable(
        'Groups',
        ['GroupId', 'GroupName'],
        [
          [2, 'b'],
          [Number('x'), 'c'],
        ],
      ),
  ],
])('%s that fails says so, changes nothing and ends the chain', async (_, verb, message, call) => {
  await fillTables({ Groups: [{ GroupId: 1, GroupName: 'a' }] })
  await expect(call()).rejects.toThrow(ShownFailure)
  expect(toast()).toMatch(new RegExp(`^Failed to ${verb} the record\\(s\\) to the table.\nERROR CODE: \\d+\nERROR MESSAGE: ${message}$`))
  expect(await groups()).toEqual([{ GroupId: 1, GroupName: 'a' }])
})

test('a failure goes to the log as one line, which stores nothing', async () => {
  const logged = vi.spyOn(log, 'error')
  await expect(selectRecords(sql`select * from Nowhere`)).rejects.toThrow(ShownFailure)
  // `.` matches no line break, so the pattern holds only if message, code and reason share one
  // line; the toast spreads them over three.
  expect(logged).toHaveBeenCalledExactlyOnceWith(
    expect.stringMatching(/^Failed to select .*table.ERROR CODE: 1 {2}ERROR MESSAGE: no such table/),
  )
  expect(await selectRecords(sql`select * from Log`)).toEqual([])
})

test('a failed insert waits until its alert is dismissed', async () => {
  // Not awaited yet: the promise settles only after the click below, so awaiting it here would
  // hang the test.
  const insertion = insertRecordsToTable('AssessmentTrack', ['QuestionID'], [[1]])
  const button = await waitUntil(() => document.querySelector<HTMLButtonElement>('dialog button'))
  expect(document.querySelector('dialog')?.textContent).toContain('NOT NULL constraint failed: AssessmentTrack.ScheduleUserID')
  button.click()
  await expect(insertion).rejects.toThrow(ShownFailure)
})

test('a schema change that is already applied is ignored', async () => {
  await modifyTable(sql`alter table Groups add GroupName TEXT`)
  expect(toast()).toBeUndefined()
})
