// The tables of a pack. Until a student has filled them in, they hold only their captions.
import { type Xml, xml } from '../soap/xml'

type Rows = readonly (readonly string[])[]

/** The first row and the first column are captions. */
const rowElements = (rows: Rows, isFilled: boolean, hasCaptions = true) =>
  rows.map((cells, row) => {
    const cell = (text: string, column: number) => {
      const content = isFilled || (hasCaptions && (row === 0 || column === 0)) ? text : ''
      return xml`<cell colIndex="${column + 1}" Axis="${column ? 'Y' : 'X'}" colType="Number" value="${content}">${content}</cell>`
    }
    return xml`<row rowIndex="${row + 1}">${cells.map(cell)}</row>`
  })

export const dataTable = (rows: Rows, isFilled: boolean) => xml`<table identifier="501">${rowElements(rows, isFilled)}</table>`

export const observationTable = (rows: Rows, isFilled: boolean) =>
  xml`<observationtable identifier="502"><group identifier="1">${rowElements(rows, isFilled)}</group></observationtable>`

/** Sensor type, page title and recording. Rows are separated by ";" and cells by "|". */
const recordings = [
  ['PH', 'Acidity of the soil', 'Sample|pH;Flower pot|6.6;Playground|7.8'],
  ['CO2 Gas Thermometer', 'Carbon dioxide near a plant', 'Jar|CO₂ (ppm);In the sun|350;In the dark|610'],
  ['Dissolved Oxygen', 'Oxygen in pond water', 'Sample|Oxygen (mg/l);With pondweed|8.9;Without|6.4'],
  ['Conductivity', 'Salts in water', 'Sample|µS/cm;Rain water|28;Tap water|410'],
  ['ThermoCouple', 'A flame', 'Place|°C;Tip|1020;Near the wick|610'],
  ['StainlessSteel Temperature', 'Sun and shade', 'Place|°C;Sun|36.5;Shade|29.0'],
  ['StainlessSteel Temperature(Only Display)', 'Cooling water', 'Cup|Start (°C)|End (°C);Steel|72|53;Clay|72|60'],
  ['Gas Pressure', 'Air in a syringe', 'Volume|kPa;20 ml|101;15 ml|134;10 ml|199'],
  ['Dual Range Force', 'Pulling a block', 'Surface|Force (N);Tile|1.2;Sandpaper|3.4'],
  ['Hand Grip Heart Rate', 'Your pulse', 'When|Beats a minute;At rest|78;After skipping|124'],
  ['Microphone', 'Tuning forks', 'Fork|Marked (Hz)|Measured (Hz);C|256|255;A|440|441'],
  ['Differential Voltage', 'A lemon cell', 'Cell|Plus|Minus|Volts;Lemon|Copper|Zinc|0.92;Potato|Copper|Zinc|0.84'],
  ['Magnetic Field', 'Around a magnet', '1|4.8;2|1.3;4|0.2'],
] as const

/** One recording of each type of sensor, with the title of its page. */
export const sensorTables = (isFilled: boolean): [title: string, device: Xml][] =>
  recordings.map(([type, title, recording], index) => {
    const rows = recording.split(';').map(row => row.split('|'))
    const elements = rowElements(rows, isFilled, type !== 'Magnetic Field')
    return [
      title,
      xml`<device type="Vernier" sensortype="${type}" pointname="Distance (cm)" identifier="${600 + index}"><group identifier="1">${elements}</group></device>`,
    ]
  })
