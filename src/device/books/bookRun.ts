import { type SavedRecord, type TrackedColumn, trackedElements } from '../../base/books/trackedElements'
import { createRecord, isRecordOf, type RecordKey } from '../../base/books/trackingRecord'
import type { Row } from '../../base/schema/schema'
import { name, sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { batched } from '../concurrency/batched'
import { transaction } from '../database/client'
import { queueRecord, uploadBookProgress } from './progressUpload'

export type BookRun = Awaited<ReturnType<typeof startBookRun>>

const columnOf = new Map<string, TrackedColumn>(trackedElements.map(({ element, column }) => [element, column]))

/** What a book sets whenever it is opened and closed. */
const ofEveryRun: readonly TrackedColumn[] = ['cmi_entry', 'cmi_exit', 'cmi_session_time', 'cmi_total_time']

/** Finds a teacher's book and returns the access to its tracking record. Rejects if the teacher has no such book. */
export async function startBookRun(userID: string, assetID: string) {
  const { title, key } = await findBook(userID, assetID)
  let lastWrite = Promise.resolve()
  let isRead = false
  // A book may set hundreds of values at once; one transaction each would take seconds.
  const write = batched<[TrackedColumn, string]>(values => {
    for (const [column, value] of values) isRead ||= !ofEveryRun.includes(column) && valueAtOpening(column, value) !== value
    return writeValues(key, new Map(values), isRead)
  })

  async function read(): Promise<Row<'scoUserTrackData'> | undefined> {
    const [rows] = await transaction([sql`select * from scoUserTrackData where ${isRecordOf(key)}`])
    return (rows as Row<'scoUserTrackData'>[])[0]
  }

  const opened = await read()
  const atOpening = new Map(opened && trackedElements.map(({ column }) => [column, opened[column] ?? '']))

  /** Without a record, the first value counts: the book begins by setting the place at which it opens. */
  function valueAtOpening(column: TrackedColumn, value: string): string | undefined {
    if (!atOpening.has(column)) atOpening.set(column, value)
    return atOpening.get(column)
  }

  return {
    title,

    async savedRecord(): Promise<SavedRecord | undefined> {
      const row = await read()
      return row && { ...Object.fromEntries(trackedElements.map(({ key, column }) => [key, row[column]])), position: row.id }
    },

    async get(element: string): Promise<string> {
      const column = columnOf.get(element)
      await lastWrite
      return (column && (await read())?.[column]) ?? ''
    },

    /** Stores a value. Elements without a column, such as interactions, are not kept. */
    async set(element: string, value: string): Promise<void> {
      const column = columnOf.get(element)
      if (!column) return
      lastWrite = write([column, value])
      await lastWrite
    },

    /** Waits until all values are stored, and starts their upload. */
    async commit(): Promise<void> {
      await lastWrite
      void uploadBookProgress(userID)
    },
  }
}

type BookRow = Pick<Row<'LessonResources'>, 'resname' | 'packageAssetId' | 'contentStructureAssestId'>

async function findBook(userID: string, assetID: string): Promise<{ title: string; key: RecordKey }> {
  const [rows] = await transaction([
    sql`select resname, packageAssetId, contentStructureAssestId from LessonResources
      where UserId = ${userID} and assetId = ${assetID} order by packageAssetId desc limit 1`,
  ])
  const [book] = rows as BookRow[]
  if (!book) throw new Error(`There is no book with the asset id "${assetID}".`)
  return {
    title: ASCIIToString(book.resname ?? ''),
    // Books without ids must not share one record, so the asset id stands in.
    key: { userID, courseAssetID: book.packageAssetId ?? '', CSAssetID: book.contentStructureAssestId || assetID },
  }
}

/**
 * Queues the record with the change itself: if the tab closes before a commit, the school's older values must not win. A book that was
 * only opened is not queued, since another device may have read on.
 */
function writeValues(key: RecordKey, values: ReadonlyMap<TrackedColumn, string>, isRead: boolean) {
  const assignments = [...values].map(([column, value]) => sql`${name(column)} = ${value}`)
  const isKnownToSchool = key.courseAssetID !== ''
  return transaction([
    createRecord(key),
    sql`update scoUserTrackData set ${assignments} where ${isRecordOf(key)}`,
    ...(isKnownToSchool && isRead ? queueRecord(key) : []),
  ])
}
