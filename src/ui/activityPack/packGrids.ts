// Reads the three kinds of tables. Their element names are not fixed: rows and cells go by position and index attributes.
import { attributeOf } from '../../base/wire/xml'
import type { Box, Cell, Grid } from './pack'

/**
 * A cell as the pack has it, before a layout decides whether its text or its value is shown.
 */
interface SourceCell {
  column: number
  text: string
  value: string
  isNumeric: boolean
}

interface SourceRow {
  /** Row 1 is the header. */
  index: number
  /**
   * In document order. Layouts that use `cells[1]` mean the second cell by position, while
   * `column` comes from the cell's own index and counts from 1.
   */
  cells: SourceCell[]
}

/**
 * What sets one kind of table apart from another; `grid` applies it. One source cell may become no
 * drawn cell, one or two, so the header has to be widened in the same places or the headings shift
 * against their columns.
 */
interface Layout {
  /** Defaults to the captions of row 1. */
  header?(captions: SourceCell[], pointName: string): string[]
  /** What one cell of a row becomes. */
  cell(cell: SourceCell, row: SourceRow): Cell[]
  /**
   * Whether the row with this index is drawn. By default each row but row 1 is.
   */
  hasRow?(index: number): boolean
  /**
   * Gives a table with just its header when the device element has no children. Other layouts then
   * give no table.
   */
  isShownEmpty?: boolean
  link?: string
}

const caption = ({ text }: SourceCell): Cell => ({ kind: 'caption', text })
const editable = (value: string): Box => ({ kind: 'box', value, isEditable: true })
/**
 * The default covers recordings with too few cells, where a layout's `cells[3]?.value` is
 * undefined.
 */
const readOnly = (value = ''): Box => ({ kind: 'box', value, isEditable: false })
const GET: Cell = { kind: 'icon', action: 'get' }
const SAVE: Cell = { kind: 'icon', action: 'save' }

/** Column 1 is the row's caption; `other` draws the rest. */
const afterCaption =
  (other: Layout['cell']): Layout['cell'] =>
  (cell, row) =>
    cell.column === 1 ? [caption(cell)] : other(cell, row)

/** A header with an empty cell above each icon. */
const withGapAfter = (hasIcon: (column: number) => boolean) => (captions: SourceCell[]) =>
  captions.flatMap(({ column, text }) => (hasIcon(column) ? [text, ''] : [text]))

const DISPLAY = 'Display Data'
const GRAPH = 'Display Data and Generate Graph'

/**
 * Captions A, B, C become the header A, B, "", C, "", and a row becomes its caption followed by a
 * box and an icon for each further column.
 */
const plainSensor: Layout = { header: withGapAfter(column => column > 1), cell: afterCaption(({ value }) => [readOnly(value), GET]) }
const sensorWithGraph = { ...plainSensor, link: GRAPH }

/**
 * A Map finds only the names listed here, whereas a plain object would also answer to inherited
 * ones such as "constructor". Where a layout is spread, the properties after it replace its own,
 * so their order matters.
 */
const sensorLayouts = new Map<string, Layout>(
  Object.entries<Layout>({
    'Magnetic Field': {
      header: (_, pointName) => [pointName, 'Value', 'Get data from device'],
      // Two source columns fill the three drawn ones, and any further column is dropped. Column 1
      // is a box to fill in here, not a caption.
      cell: ({ column, value }) => (column === 1 ? [editable(value)] : column === 2 ? [readOnly(value), GET] : []),
      // Its header is not a row of the recording.
      hasRow: () => true,
      isShownEmpty: true,
      link: GRAPH,
    },
    Microphone: {
      header: withGapAfter(column => column === 3),
      cell: afterCaption(({ column, text }) => [column === 2 ? editable(text) : readOnly(text), ...(column === 3 ? [GET] : [])]),
    },
    'Differential Voltage': {
      header: withGapAfter(column => column === 4),
      cell: afterCaption(({ column, text }, { cells }) => (column === 4 ? [readOnly(cells[3]?.value), GET] : [readOnly(text)])),
      // Replaces the default, so a row 4 in the recording is not drawn.
      hasRow: index => index === 2 || index === 3,
      link: DISPLAY,
    },
    'Dual Range Force': plainSensor,
    'Hand Grip Heart Rate': plainSensor,
    ThermoCouple: sensorWithGraph,
    Conductivity: sensorWithGraph,
    PH: sensorWithGraph,
    'CO2 Gas Thermometer': sensorWithGraph,
    'Dissolved Oxygen': { ...plainSensor, link: DISPLAY },
    'StainlessSteel Temperature': { ...sensorWithGraph, cell: afterCaption((_, { cells }) => [readOnly(cells[1]?.value), GET]) },
    'StainlessSteel Temperature(Only Display)': {
      cell: afterCaption(({ column }, { cells }) => (column === 2 ? [readOnly(cells[1]?.value), readOnly(cells[2]?.value)] : [])),
      link: GRAPH,
    },
    'Gas Pressure': {
      ...sensorWithGraph,
      cell: afterCaption(({ value }, { index }) => (index > 3 ? [editable(value), SAVE] : [readOnly(value), GET])),
    },
  }),
)

export function readDataTable(table: Element): Grid {
  const id = attributeOf(table, 'identifier')
  return grid(rowsOf(table), {
    // The id joins the table's identifier, the row and the column with commas: row 2, column 3 of
    // table "T" gives "T,2,3". Rows count from the header, so the first box has row 2.
    cell: ({ column, text, isNumeric }, { index }) => [{ ...editable(text), isNumeric, id: [id, index, column].join() }],
    link: 'Generate Graph',
  })
}

/**
 * Every child element is a group with its own row 1, and becomes a table of its own, even when it
 * has no rows.
 */
export const readObservationTable = (table: Element): Grid[] =>
  [...table.children].map(group => grid(rowsOf(group), { cell: afterCaption(({ value }) => [editable(value)]) }))

/** Returns no table for an unknown device or sensor. */
export function readSensorTable(device: Element): Grid[] {
  // False for another maker and undefined for an unlisted sensor; the next line treats both alike.
  const layout = attributeOf(device, 'type') === 'Vernier' && sensorLayouts.get(attributeOf(device, 'sensortype'))
  if (!layout || !(device.childElementCount || layout.isShownEmpty)) return []
  // The rows of all the device's children form one table, unlike the groups of an observation
  // table.
  return [grid([...device.children].flatMap(rowsOf), layout, attributeOf(device, 'pointname'))]
}

function grid(rows: SourceRow[], { header, cell, hasRow = index => index !== 1, link }: Layout, pointName = ''): Grid {
  // Row 1 is found by its index, wherever it stands. Without it the captions are empty, and the
  // other rows are still drawn in document order.
  const captions = rows.find(({ index }) => index === 1)?.cells ?? []
  return {
    kind: 'grid',
    header: header?.(captions, pointName) ?? captions.map(({ text }) => text),
    rows: rows.filter(({ index }) => hasRow(index)).map(row => row.cells.flatMap(each => cell(each, row))),
    link,
  }
}

const rowsOf = (parent: Element): SourceRow[] =>
  [...parent.children].map(row => ({
    index: Number(attributeOf(row, 'rowIndex')),
    cells: [...row.children].map(cell => ({
      column: Number(attributeOf(cell, 'colIndex')),
      text: cell.textContent.trim(),
      value: attributeOf(cell, 'value'),
      isNumeric: attributeOf(cell, 'colType') === 'Number',
    })),
  }))
