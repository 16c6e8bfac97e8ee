import { DEVICE_FULL, type Failure } from '../../base/sql/databaseAnswer'

// A full disk is reported as either code.
const IO_ERROR = 10
const FULL = 13

/** Converts an error to a `Failure` with a message fit for the teacher or a log. */
export function failureOf(error: unknown): Failure {
  if (!(error instanceof Error)) return { message: String(error) }
  if (!('resultCode' in error)) return { message: error.name === 'QuotaExceededError' ? DEVICE_FULL : error.message }
  const code = Number(error.resultCode)
  return { code, message: isStorageFailure(code) ? DEVICE_FULL : sqliteMessage(error) }
}

/** Strips the library's prefix from SQLite's message. */
const sqliteMessage = ({ message }: Error) => message.replace(/^\w+: sqlite3 result code \d+: /, '')

/** The low byte of an extended result code is the primary code. */
const isStorageFailure = (code: number) => [IO_ERROR, FULL].includes(code & 255)
