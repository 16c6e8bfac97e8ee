/*
 * Turns the large school world into rows once, when the module loads, and puts the operations to
 * be timed on the window when the page is ready. The benchmark fills both tables first; the other
 * operations then work on what it left there.
 */
import { worldNamed } from '../../../school/world/worlds'
import type { Row } from '../../../src/base/schema/schema'
import { name, sql } from '../../../src/base/sql/sql'
import { deleteRecordsFromTable, insertRecordsToTable, selectRecords } from '../../../src/database/access'
import { page } from '../../../src/frame/lifecycle/page'

declare global {
  interface Window {
    benchmark: typeof benchmark
  }
}

const subjects = worldNamed('large').classes.flatMap(({ subjects }) => subjects)
/**
 * Subjects are numbered from 1 across all classes, so the first subject of the second class
 * continues the count of the first class.
 */
const chapters = subjects.flatMap((subject, index) => subject.chapters.map(chapter => ({ ...chapter, subjectId: index + 1 })))
const resources = chapters.flatMap(chapter => chapter.resources.map(resource => ({ ...resource, chapter })))

const resourceColumns = [
  'assetId',
  'resid',
  'resname',
  'resType',
  'TopicId',
  'SubjectId',
  'CreatedBy',
  'Downloaded',
  'orderId',
  'Description',
] as const satisfies readonly (keyof Row<'LessonResources'>)[]

/**
 * Values stand in the order of resourceColumns, so a change to one needs the same change in the
 * other. The order number runs through all resources and does not restart in each chapter.
 */
const resourceRows = resources.map(
  ({ id, title, kind, chapter }, index) =>
    [id, id, title, kind, chapter.id, String(chapter.subjectId), 'standard', '0', index, `${title}, for ${chapter.title}`] as const,
)

/** The database operations that the benchmark times, at the size of a real school. */
const benchmark = {
  async fill(): Promise<void> {
    await deleteRecordsFromTable('Topic', sql``)
    await insertRecordsToTable(
      'Topic',
      ['TopicID', 'TopicTitle', 'subjectid', 'ParentId', 'orderId'],
      chapters.map(({ id, title, subjectId }, index) => [id, title, subjectId, 0, index] as const),
    )
    await deleteRecordsFromTable('LessonResources', sql``)
    await insertRecordsToTable('LessonResources', resourceColumns, resourceRows)
  },
  smallQuery: () => selectRecords(sql`select TopicTitle from Topic where TopicID = ${chapters[700]?.id ?? ''}`),
  read: () => selectRecords(sql`select ${resourceColumns.map(column => name(column))} from LessonResources limit 10000`),
  clear: () => deleteRecordsFromTable('LessonResources', sql``),
  // Inserts as many rows as the read fetches at most, so the two times can be compared.
  insert: () => insertRecordsToTable('LessonResources', resourceColumns, resourceRows.slice(0, 10_000)),
}

page('BenchmarkDatabase', {
  async ready() {
    window.benchmark = benchmark
  },
})
