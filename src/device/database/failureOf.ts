import { DATABASE_UNREADABLE, DEVICE_FULL, type Failure, NOT_STORED } from '../../base/sql/databaseAnswer'
import { createFile } from '../files/newFile'
import { deleteIn } from '../files/storedFiles'

const IO_ERROR = 10
const CORRUPT = 11
const FULL = 13
const NOT_A_DATABASE = 26

const messages: Record<number, string> = {
  [IO_ERROR]: NOT_STORED,
  [CORRUPT]: DATABASE_UNREADABLE,
  [FULL]: DEVICE_FULL,
  [NOT_A_DATABASE]: DATABASE_UNREADABLE,
}

/** Converts an error to a `Failure` with a message fit for the teacher or a log. */
export function failureOf(error: unknown): Failure {
  if (!(error instanceof Error)) return { message: String(error) }
  if (!('resultCode' in error)) return { message: error.name === 'QuotaExceededError' ? DEVICE_FULL : error.message }
  const code = Number(error.resultCode)
  return { code, message: messages[primaryCode(code)] ?? sqliteMessage(error) }
}

/** Like `failureOf`, but finds out whether a failed write is due to a full device, for which SQLite has the same code. */
export async function explainedFailure(error: unknown): Promise<Failure> {
  const failure = failureOf(error)
  return failure.message === NOT_STORED && (await hasNoSpace()) ? { ...failure, message: DEVICE_FULL } : failure
}

/** The low byte of an extended result code is the primary code. */
const primaryCode = (code: number) => code & 255

/** Strips the library's prefix from SQLite's message. */
const sqliteMessage = ({ message }: Error) => message.replace(/^\w+: sqlite3 result code \d+: /, '')

const TRIAL_FILE = 'trial'
/** With less space than this, a device counts as full. */
const TRIAL_BYTES = 8 << 20

/** Whether the browser has no space for another file. Its estimate does not tell, since it may leave the disk out of account. */
async function hasNoSpace(): Promise<boolean> {
  try {
    const top = await navigator.storage.getDirectory()
    const file = await createFile(top, TRIAL_FILE)
    try {
      file.write(new Uint8Array(TRIAL_BYTES))
    } finally {
      file.close()
      await deleteIn(top, TRIAL_FILE)
    }
    return false
  } catch (error) {
    return error instanceof DOMException && error.name === 'QuotaExceededError'
  }
}
