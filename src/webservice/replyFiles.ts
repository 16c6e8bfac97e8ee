import { EXTRACTED } from '../base/files/paths'
import { replyFoldersIn } from '../base/files/replyFoldersIn'
import { replyFileColumns, type TableWithReplyFiles } from '../base/schema/replyFileColumns'
import { name, type Sql, sql } from '../base/sql/sql'
import { textOf } from '../base/wire/xml'
import { ExecArrOfQrys } from '../database/access'
import { deleteReplyFolder, listReplyFolders } from '../plugin/files'
import { transaction } from '../plugin/SQLite'

/**
 * Replaces or deletes rows in one transaction, then deletes the folders of replies that lost their last row by it. With
 * `isDeletedLater` it resolves once the rows are written.
 */
export async function writeRowsAndDeleteFiles(statements: readonly Sql[], { isDeletedLater = false } = {}): Promise<void> {
  // Both join the queue at once, so the write keeps its place in the order of transactions.
  const [before] = await Promise.all([foldersInUse().catch(() => []), ExecArrOfQrys(statements)])
  const deletion = deleteUnused([...before])
  if (!isDeletedLater) await deletion
}

/** Deletes the folder of a reply that has been read. It stays if rows name it: the server may use a zip's name twice. */
export const deleteFilesOf = (content: Element) => deleteUnused(replyFoldersIn(textOf(content, 'ExtractedDirectoryPath')))

/** Deletes every folder that no row names, as after a crash. Only for the app's start, when no reply is being stored. */
export const deleteLeftoverReplyFiles = () => listReplyFolders().then(deleteUnused, logFailure)

/** Never rejects: what cannot be deleted now goes at the next start. */
async function deleteUnused(folders: readonly string[]): Promise<void> {
  if (!folders.length) return
  try {
    const inUse = await foldersInUse()
    await Promise.all(folders.filter(folder => !inUse.has(folder)).map(deleteReplyFolder))
  } catch (error) {
    logFailure(error)
  }
}

const logFailure = (error: unknown) => console.info('Files of a reply stay on the device:', error)

async function foldersInUse(): Promise<Set<string>> {
  const tables = Object.keys(replyFileColumns) as TableWithReplyFiles[]
  const queries = tables.flatMap(table =>
    replyFileColumns[table].map(
      column => sql`select distinct ${name(column)} as text from ${name(table)} where instr(${name(column)}, ${EXTRACTED})`,
    ),
  )
  const rows = (await transaction(queries)).flat()
  return new Set(rows.flatMap(({ text }) => replyFoldersIn(String(text))))
}
