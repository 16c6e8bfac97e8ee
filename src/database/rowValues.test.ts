/*
 * Checks which row strings are turned into JSON and which are refused.
 */
import { expect, test } from 'vitest'
import { SEPARATOR_BETWEEN_TABLE_COLUMN_VALUES as NEXT, readRowValues } from './rowValues'

test.each<[text: string, json: string]>([
  [`5, 'Grade 5A', 'it''s', null`, `[[5,"Grade 5A","it's",null]]`],
  [`"say ""hi""",'""',"''"`, String.raw`[["say \"hi\"","\"\"","''"]]`],
  [` -1 ,\n 5.0,\t1e3 , NULL `, '[[-1,5.0,1e3,null]]'],
  ['007, -00.5, 0', '[[7,-0.5,0]]'],
  [`'a, b', ''`, '[["a, b",""]]'],
  [`'line\nbreak \\ back', 1`, String.raw`[["line\nbreak \\ back",1]]`],
  [`1, 'a'${NEXT}2, 'b'`, '[[1,"a"],[2,"b"]]'],
])('reads %s', (text, json) => {
  // Compared as text, since parsing would make 5.0 equal to 5. The first expected row gives the
  // column count, 4 in the first case.
  expect(readRowValues(text, JSON.parse(json)[0].length)).toBe(json)
})

// Two columns are expected throughout. The last case fails because rows are split before quotes
// are read, which leaves a text without an end.
test.each([
  ['nothing', ''],
  ['an empty place', '1,,2'],
  ['a comma at the end', '1,2,'],
  ['a bare word', '1, Hindi'],
  ['a function call', `1, datetime('now')`],
  ['a single quote that is not doubled', `1, 'it's'`],
  ['a text without an end', `1, 'open`],
  ['a sum', '1, 2+3'],
  ['one value too few', '1'],
  ['one value too many', '1, 2, 3'],
  ['one bad row among good ones', `1, 2${NEXT}3${NEXT}4, 5`],
  ['a text that holds the separator', `1, 'a${NEXT}b'`],
])('refuses %s', (_, text) => {
  expect(() => readRowValues(text, 2)).toThrow('The values of a row do not fit its columns.')
})
