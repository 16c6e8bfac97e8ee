/*
 * Checks that an I/O error keeps its general message when the trial write finds enough space,
 * although a full device can cause the same code.
 */
import { expect, test } from 'vitest'
import { NOT_STORED } from '../../base/sql/databaseAnswer'
import { explainedFailure } from './failureOf'

test('a write that fails on a device with space is not blamed on a full one', async () => {
  const error = Object.assign(new Error('SQLITE_IOERR: sqlite3 result code 10: disk I/O error'), { resultCode: 10 })
  expect(await explainedFailure(error)).toEqual({ code: 10, message: NOT_STORED })
})
