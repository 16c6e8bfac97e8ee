import { BlobReader, configure, TextWriter, ZipReader } from '@zip.js/zip.js/lib/zip-core-custom.js'
import { StringToASCII } from '../../base/text/text'
import type { Statement } from '../../plugin/SQLite'
import { statementsFor, type TableRows } from './tableStatements'

// This runs in a worker already.
configure({ useWebWorkers: false })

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
  const text = typeof answer === 'string' ? answer : await documentIn(answer)
  // Encodes apostrophes for the database. Safe on the whole text, since JSON syntax uses none.
  const { time, accountVersion, change, tables } = JSON.parse(StringToASCII(text))
  const statements = (tables as TableRows[]).flatMap(statementsFor).map(({ text, values }) => ({ text, values }))
  return { time, accountVersion, change, statements }
}

async function documentIn(zip: readonly BlobPart[]): Promise<string> {
  const [entry] = await new ZipReader(new BlobReader(new Blob([...zip]))).getEntries()
  if (!entry || entry.directory) throw new Error('The zip is empty.')
  return entry.getData(new TextWriter(), { checkCrc32: true })
}
