import { parseJsonTexts, StringToASCII } from '../../base/text/text'
import type { Statement } from '../../plugin/SQLite'
import { statementsFor, type TableRows } from './tableStatements'
import { documentIn } from './zippedDocument'

/** The parsed reply for one item, ready to be stored. */
export interface SyncReply {
  /** The school's time, to be sent back with the next request. */
  time: string
  accountVersion: string
  change: '' | 'promoted' | 'demoted'
  statements: Statement[]
}

/** A JSON text, or the chunks of a zip that contains one. */
export type Answer = string | readonly BlobPart[]

export async function readReply(answer: Answer): Promise<SyncReply> {
  const text = typeof answer === 'string' ? answer : await documentIn(answer, '.json')
  const { time, accountVersion, change, tables } = parseJsonTexts(text, StringToASCII)
  const statements = (tables as TableRows[]).flatMap(statementsFor).map(({ text, values }) => ({ text, values }))
  return { time, accountVersion, change, statements }
}
