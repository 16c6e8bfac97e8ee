import { assignmentTables } from './assignmentTables'
import { lessonTables } from './lessonTables'
import { liveClassTables } from './liveClassTables'
import { reportTables } from './reportTables'
import { scheduleTables } from './scheduleTables'
import type { Table } from './table'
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

type Columns<T extends TableName> = Tables[T]['columns']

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

export const tableNames = Object.keys(tables) as TableName[]

/** Returns the columns of a table, with the type of each. */
export const columnTypes = (name: TableName): Table['columns'] => tables[name].columns

export const columnsOf = (name: TableName): string[] => Object.keys(columnTypes(name))

/** Whether the table has a unique key, and all its columns are among these. */
export function includesUniqueKey(name: TableName, columns: readonly string[]): boolean {
  const { unique }: Table = tables[name]
  return unique?.every(column => columns.includes(column)) ?? false
}
