/*
 * Checks that the `sql` tag keeps text and values apart: values become `?` in order, while nested
 * fragments and names join the text. What is neither a fragment nor a storable value must throw.
 */
import { expect, test } from 'vitest'
import type { ColumnName } from '../schema/schema'
import { name, type Sql, type SqlValue, sql } from './sql'

/**
 * The quotes in this value would end a literal if it were pasted into the text.
 */
const chapter = sql`ParentId = '0' and TopicID = ${'it\'s"; drop table Topic'}`

test.each<[string, Sql, string, SqlValue[]]>([
  ['binds every value', sql`a = ${1} or b = ${'x'} or c is ${null}`, 'a = ? or b = ? or c is ?', [1, 'x', null]],
  [
    'nests, with the values in the order of their places',
    sql`select * from Topic where UserID = ${7} and (${chapter}) limit ${3}`,
    "select * from Topic where UserID = ? and (ParentId = '0' and TopicID = ?) limit ?",
    [7, 'it\'s"; drop table Topic', 3],
  ],
  ['writes lists with commas', sql`in (${[1, 'b']}) set ${[sql`a = ${2}`, sql`b = 3`]}`, 'in (?, ?) set a = ?, b = 3', [1, 'b', 2]],
  ['takes an empty list', sql`in (${[]})`, 'in ()', []],
  ['writes names of the schema', sql`select ${name('TopicID')} from ${name('Topic')}`, 'select TopicID from Topic', []],
])('%s', (_, { text, values }, expectedText, expectedValues) => {
  // Compares two fields only, as a fragment also carries a private symbol.
  expect({ text, values }).toEqual({ text: expectedText, values: expectedValues })
})

// `Number('x')` is NaN, which is not finite; the parsed object has the shape of a fragment but
// lacks the symbol.
test.each<[string, () => Sql]>([
  ['a missing value', () => sql`a = ${undefined as unknown as string}`],
  ['a number that is none', () => sql`a = ${Number('x')}`],
  ['data that looks like a clause', () => sql`a = ${JSON.parse('{"text":"1 or 1","values":[]}')}`],
  ['a name that holds more than a name', () => name('Topic where 1' as ColumnName)],
])('refuses %s', (_, write) => {
  expect(write).toThrow(TypeError)
})
