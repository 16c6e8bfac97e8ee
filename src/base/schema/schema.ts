import { assignmentTables } from './assignmentTables'
import { changes } from './changes'
import { lessonTables } from './lessonTables'
import { liveClassTables } from './liveClassTables'
import { reportTables } from './reportTables'
import { scheduleTables } from './scheduleTables'
import type { Change, Table } from './table'
import { teacherTables } from './teacherTables'
import { testTables } from './testTables'
import { timetableTables } from './timetableTables'

const tables = {
  ...teacherTables,
  ...lessonTables,
  ...testTables,
  ...assignmentTables,
  ...scheduleTables,
  ...reportTables,
  ...timetableTables,
  ...liveClassTables,
}

type Tables = typeof tables
export type TableName = keyof Tables

type Created<T extends TableName> = Tables[T]['columns']
type Added<T extends TableName> = { [C in Extract<(typeof changes)[number], readonly [T, string, string]> as C[1]]: C[2] }
type Columns<T extends TableName> = Created<T> & Omit<Added<T>, keyof Created<T>>

type Value<Type> = Type extends `INTEGER PRIMARY KEY${string}`
  ? number
  : Type extends `${infer Nullable} NOT NULL`
    ? NonNullable<Value<Nullable>>
    : Type extends `TEXT${string}`
      ? string | null
      : Type extends `INTEGER${string}`
        ? number | null
        : string | number | null

/** Declared INTEGER, but they also hold text such as "Read", "1//2" or "1/3", which SQLite keeps as it is. */
type ColumnWithText =
  ['LessonResourceReportUserDetails', 'status'] | ['QuestionChoicesReview', 'Marks'] | ['AssessmentTrackSubmitted', 'ChoiceID']

/** A row as `select *` gives it. */
export type Row<T extends TableName> = {
  -readonly [C in keyof Columns<T>]: [T, C] extends ColumnWithText ? string | number | null : Value<Columns<T>[C]>
}

export type ColumnName<T extends TableName = TableName> = T extends TableName ? keyof Row<T> & string : never

/** Returns the `CREATE TABLE IF NOT EXISTS` statement for a table. */
export function createStatement(name: TableName): string {
  const { columns, unique }: Table = tables[name]
  const parts = Object.entries(columns).map(column => column.join(' '))
  if (unique) parts.push(`UNIQUE (${unique.join(', ')}) ON CONFLICT REPLACE`)
  return `CREATE TABLE IF NOT EXISTS ${name} (${parts.join(', ')})`
}

const changeStatement = ([table, column, type]: (typeof changes)[number]) =>
  column ? `ALTER TABLE ${table} ADD ${column} ${type}` : createStatement(table)

const laterTables = new Set<string>(changes.filter((change: Change) => change.length === 1).map(([table]) => table))

/** The tables of the first release. Later tables are created by `changeStatements`. */
export const baseTables = (Object.keys(tables) as TableName[]).filter(table => !laterTables.has(table))

export const changeStatements = changes.map(changeStatement)

/** Returns all column names of a table, including those added later. */
export function columnsOf(name: TableName): string[] {
  const { columns }: Table = tables[name]
  const added = changes.flatMap(([table, column]) => (table === name && column ? [column] : []))
  return [...new Set([...Object.keys(columns), ...added])]
}

/** Whether the table has a unique key, and all its columns are among these. */
export function includesUniqueKey(name: TableName, columns: readonly string[]): boolean {
  const { unique }: Table = tables[name]
  return unique?.every(column => columns.includes(column)) ?? false
}
