/*
 * Turns the unpacked files of a reply into stored rows. The request key decides which file is read
 * and whose set it replaces; the lesson plan or test reader then builds tables with their scopes,
 * and the statements for all of them run in one transaction.
 */
import { documentText } from '../../base/wire/documentText'
import type { KeyList } from '../../plugin/Downloader'
import { transaction } from '../database/client'
import { readStoredFile } from '../files/storedFiles'
import { topmostFile } from '../files/topmostFile'
import { statementsFor } from '../sync/tableStatements'
import { lessonPlanTables } from './lessonPlanSet'
import { testTables } from './testSet'

/** Replaces the own, shared or pre-packaged lesson plans (".json") or tests (".xml") with those of an unpacked reply, atomically. */
export async function storeContentSet(paths: readonly string[], requestKey: KeyList, userId: string): Promise<void> {
  // The first three entries of the key are skipped, and the rest are read by position.
  const [, , , createdBy = '', extension = '', planId = '', conceptId = ''] = requestKey.map(String)
  // Only the path is lowercased, so the extension in the key must already be lower case.
  const path = topmostFile(paths, each => each.toLowerCase().endsWith(extension))
  if (!path) throw new Error(`The reply has no ${extension} file.`)
  const text = documentText(new Uint8Array(await (await readStoredFile(path)).arrayBuffer()))
  const set = { userId, createdBy, planId, conceptId }
  const tables = extension === '.json' ? await lessonPlanTables(text, set) : testTables(text, set)
  await transaction(tables.flatMap(statementsFor))
}
