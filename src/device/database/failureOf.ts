import type { Failure } from '../../base/sql/databaseAnswer'

// A full disk comes as either of them.
const IO_ERROR = 10
const FULL = 13

/** What the teacher or a log gets to read. */
export function failureOf(error: unknown): Failure {
  if (!(error instanceof Error)) return { message: String(error) }
  if (!('resultCode' in error)) return { message: error.message }
  const code = Number(error.resultCode)
  return {
    code,
    message: isStorageFailure(code)
      ? 'The data could not be stored. If the device is full, free some space and try again.'
      : ownText(error),
  }
}

/** SQLite's text without what the library puts before it. */
const ownText = ({ message }: Error) => message.replace(/^\w+: sqlite3 result code \d+: /, '')

/** The lowest byte of a code is its kind. */
const isStorageFailure = (code: number) => [IO_ERROR, FULL].includes(code & 255)
