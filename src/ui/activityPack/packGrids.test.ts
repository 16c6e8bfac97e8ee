/*
 * Checks how recordings, data tables and observation tables become grids. Generated XML goes
 * through the real readers, and the resulting grids are written out as short lines of text, so
 * that an expected table can be read at a glance. Texts and values differ in every generated cell,
 * which shows both the cell and the attribute or content that a box was filled from.
 */
import { expect, test } from 'vitest'
import { readXml } from '../../base/wire/xml'
import type { Cell, Grid } from './pack'
import { readDataTable, readObservationTable, readSensorTable } from './packGrids'

/** The cell in row 2 and column 3 has the text "t23" and the value "v23". */
function rows(rowCount: number, columnCount: number): string {
  // Indexes start at 1, as in the packs, so the first generated row serves as the header.
  const upTo = (count: number, element: (index: number) => string) => Array.from({ length: count }, (_, at) => element(at + 1)).join('')
  const cell = (row: number, column: number) => `<c colIndex="${column}" value="v${row}${column}">t${row}${column}</c>`
  return upTo(rowCount, row => `<r rowIndex="${row}">${upTo(columnCount, column => cell(row, column))}</r>`)
}

const elementOf = (text: string) => readXml(text).documentElement
const sensor = (type: string, content: string, maker = 'Vernier') =>
  readSensorTable(elementOf(`<device type="${maker}" sensortype="${type}" pointname="Point">${content}</device>`))

/** Editable boxes are written as [value], read-only ones as (value). */
function written(cell: Cell): string {
  if (cell.kind === 'box') return cell.isEditable ? `[${cell.value}]` : `(${cell.value})`
  return cell.kind === 'icon' ? cell.action : cell.text
}
/**
 * The first line is the header, with "_" for an empty heading, such as the one above an icon. Each
 * further line is a drawn row.
 */
const lines = ({ header, rows }: Grid) => [header.map(text => text || '_').join(' '), ...rows.map(row => row.map(written).join(' '))]

const GRAPH = 'Display Data and Generate Graph'
/**
 * Columns 2 and 3 each bring a value and an icon, so three source columns become five drawn ones.
 */
const PLAIN = ['t11 t12 _ t13 _', 't21 (v22) get (v23) get']

// Each case gives the sensor, the number of rows and columns in the recording, the expected lines
// and the link. Without a fourth entry the grid must have no link. Differential Voltage gets a
// fourth row to show that it is left out, and Gas Pressure gets one because its boxes become
// editable there.
test.each<[string, [number, number], string[], string?]>([
  ['Magnetic Field', [2, 2], ['Point Value Get data from device', '[v11] (v12) get', '[v21] (v22) get'], GRAPH],
  ['Microphone', [2, 4], ['t11 t12 t13 _ t14', 't21 [t22] (t23) get (t24)']],
  ['Differential Voltage', [4, 4], ['t11 t12 t13 t14 _', 't21 (t22) (t23) (v24) get', 't31 (t32) (t33) (v34) get'], 'Display Data'],
  ['Dual Range Force', [2, 3], PLAIN],
  ['Hand Grip Heart Rate', [2, 3], PLAIN],
  ['ThermoCouple', [2, 3], PLAIN, GRAPH],
  ['Conductivity', [2, 3], PLAIN, GRAPH],
  ['PH', [2, 3], PLAIN, GRAPH],
  ['CO2 Gas Thermometer', [2, 3], PLAIN, GRAPH],
  ['Dissolved Oxygen', [2, 3], PLAIN, 'Display Data'],
  ['StainlessSteel Temperature', [2, 3], ['t11 t12 _ t13 _', 't21 (v22) get (v22) get'], GRAPH],
  ['StainlessSteel Temperature(Only Display)', [2, 3], ['t11 t12 t13', 't21 (v22) (v23)'], GRAPH],
  ['Gas Pressure', [4, 2], ['t11 t12 _', 't21 (v22) get', 't31 (v32) get', 't41 [v42] save'], GRAPH],
])('lays out a recording of %s', (type, size, expected, link?) => {
  const grids = sensor(type, `<g>${rows(...size)}</g>`)
  expect(grids.map(grid => [lines(grid), grid.link])).toEqual([[expected, link]])
})

test('draws no table for an unknown device or an empty recording, except the table of points', () => {
  const recording = `<g>${rows(2, 2)}</g>`
  // The name "constructor" exists on every plain object, so this case fails if the layouts are
  // ever looked up in one. Flattening the three lists makes a single stray table fail the test.
  expect([sensor('PH', recording, 'Other'), sensor('constructor', recording), sensor('PH', '')].flat()).toEqual([])
  expect(sensor('Magnetic Field', '').map(lines)).toEqual([['Point Value Get data from device']])
})

test("a data table holds its cells' texts, an observation table their values", () => {
  expect(lines(readDataTable(elementOf(`<table>${rows(2, 2)}</table>`)))).toEqual(['t11 t12', '[t21] [t22]'])
  // The groups lie one level deeper here than the rows of a data table. Column 1 stays a caption,
  // whereas a data table makes it a box as well.
  expect(readObservationTable(elementOf(`<o><g>${rows(2, 2)}</g></o>`)).map(lines)).toEqual([['t11 t12', 't21 [v22]']])
})
