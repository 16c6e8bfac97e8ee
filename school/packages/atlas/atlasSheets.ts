/*
 * Supplies the printable sheets of the atlas tools, each a sketched map with notes below a
 * heading. The two maps are drawn by sketchMap once, when the module loads, and stored with their
 * notes in a table whose keys are tool paths. atlasSheet looks a tool up there and passes the
 * stored figure and notes, with the tool's own name and description, to pdfDocument.
 */
import type { Tool } from '../../world/types/toolTypes'
import { type Figure, pdfDocument } from '../pdfDocument'
import { sketchMap } from './sketchMap'

/**
 * Points are longitude before latitude, joined by a comma without a blank, because sketchMap
 * splits the outlines at blanks. The land runs past the bounds, for example up to 40 where the map
 * ends at 37, so that its artificial edges fall outside the figure. The second outline is Sri
 * Lanka. The rivers carry no names: a new one needs its own label, whose point is where the text
 * starts. Indus at 68,30 begins 6 of the 37 degrees from the left edge.
 */
const riversOfIndia = sketchMap({
  bounds: { west: 62, east: 99, south: 5.5, north: 37 },
  land: [
    '60,40 60,25.3 64.5,25.2 66.6,25.4 67.4,23.9 68.6,23.2 70.3,22.9 69,22.3 70.1,21.1 71,20.7 72.1,21.2 72.5,22.2 72.9,20.6 72.8,19 73.5,16.1 74.4,14.6 74.9,12.8 75.8,11.3 76.6,8.9 77.5,8.1 78.2,8.9 79.1,9.3 79.3,10.3 79.9,10.3 79.8,11.7 80.3,13.1 80.1,15.2 80.9,15.8 82.3,16.6 82.4,17.1 84.1,18.3 85.1,19.5 86.5,20.1 87,21.4 88.9,21.7 90.3,21.9 91.4,22.8 92.3,20.7 93.6,19.6 94.5,17.6 94.2,16 95.4,15.7 97.2,17 98.6,13 98.3,8 101,6 101,40',
    '80.1,9.8 81.2,8.6 81.9,7.3 81.6,6.4 80.5,5.9 79.9,6.8 79.7,8.2',
  ],
  rivers: [
    '81.3,31.3 79.5,32.6 77.6,34.1 75.6,35.3 74.6,35.7 73,35.4 72.3,33.9 71,31.8 70.6,29 68.9,27.7 67.9,26.5 68.3,25.3 67.5,24',
    '79.1,30.9 78.2,29.9 78.3,28.4 80.3,26.5 81.9,25.4 83,25.3 85.1,25.6 87.8,25.1 88.6,24.4 89.8,23.8 90.6,23.2 90.7,22.2',
    '82.2,30.4 85,29.3 88.9,29.3 93.5,29.2 95.1,29.8 95.3,28 94.2,26.9 91.7,26.2 89.9,26 89.7,25 89.8,23.8',
    '81.8,22.7 79.9,23.1 77.7,22.8 76.1,22.2 73.8,21.9 72.6,21.7',
    '73.5,19.9 75.4,19.4 77.3,19.1 79.9,18.8 80.9,17.7 81.8,17 82.2,16.6',
    '75.5,12.4 76.7,12.4 77.8,12.1 77.7,11.3 78.7,10.8 79.8,11.1',
  ],
  labels: {
    Indus: '68,30',
    Ganga: '82,26.2',
    Brahmaputra: '87,29.9',
    Narmada: '75.5,23.3',
    Godavari: '76.5,19.8',
    Kaveri: '76.3,12.9',
    'Arabian Sea': '65,16',
    'Bay of Bengal': '85.5,14.5',
  },
})

/**
 * Regions are clipped to the land, so their outlines can be rough and run across the sea, but a
 * region where no land is drawn stays invisible. They are painted in this order, and a later one
 * covers an earlier one where they overlap. Antarctica goes down to -90, below the southern bound
 * of -82, to hide its straight lower edge.
 */
const climatesOfTheWorld = sketchMap({
  bounds: { west: -170, east: 180, south: -82, north: 85 },
  land: [
    '-167,66 -156,71 -128,70 -95,72 -82,68 -94,59 -80,52 -77,62 -65,60 -56,52 -70,43 -76,35 -81,31 -80,25 -84,30 -97,28 -96,19 -87,21 -88,16 -83,15 -80,9 -72,12 -61,10 -50,1 -35,-6 -41,-22 -48,-26 -57,-37 -65,-42 -68,-55 -75,-50 -70,-19 -81,-5 -78,7 -86,11 -105,19 -117,32 -124,40 -124,49 -140,60 -162,56',
    '-72,78 -35,83 -19,79 -23,70 -40,65 -44,60 -53,66 -57,75',
    '-6,36 10,37 19,30 32,31 43,12 51,12 39,-5 40,-15 33,-27 27,-34 19,-35 12,-18 13,-9 9,4 -8,4 -17,14 -16,23',
    '-9,37 -9,43 -1,44 -4,48 8,54 20,55 29,60 22,60 23,66 17,61 14,55 5,59 14,68 27,71 44,67 70,72 104,78 140,72 180,69 180,64 164,60 157,51 155,60 137,55 140,48 128,39 128,35 118,39 122,30 116,23 106,20 109,12 105,9 100,13 104,1 98,8 97,17 91,23 80,15 77,8 72,21 66,25 57,26 48,30 52,24 59,22 44,13 33,30 36,37 27,37 26,41 22,37 13,45 18,40 16,38 9,44 3,43 -2,37',
    '-5,50 1,51 -3,58 -6,57',
    '95,5 104,-1 106,-6 101,-3',
    '109,1 117,7 118,1 116,-4 110,-3',
    '131,-1 141,-3 150,-10 138,-8',
    '44,-16 49,-12 50,-16 47,-25 44,-24',
    '130,32 140,35 144,44 141,45 138,38',
    '114,-22 122,-18 131,-11 140,-17 142,-11 153,-26 150,-37 141,-38 131,-31 116,-35',
    '-175,-78 -100,-73 -75,-72 -59,-63 -60,-75 -35,-78 -10,-71 55,-66 135,-66 170,-72 185,-78 185,-90 -175,-90',
  ],
  regions: [
    { colour: '#6fbf73', outlines: ['-79,6 -50,6 -47,-8 -74,-11', '8,5 30,4 29,-5 10,-5', '94,8 152,8 152,-11 94,-11'] },
    { colour: '#b9dd8b', outlines: ['74,30 122,28 112,8 72,6'] },
    {
      colour: '#f3cf7a',
      outlines: ['-18,17 56,13 74,25 73,31 -10,31', '116,-21 142,-21 141,-30 118,-30', '-118,37 -104,35 -104,26 -114,26'],
    },
    { colour: '#ee9b78', outlines: ['-10,33 37,32 37,41 12,45 -10,42', '-75,-30 -69,-30 -69,-38 -75,-38'] },
    { colour: '#ffffff', outlines: ['-175,67 -60,59 -30,59 25,72 185,67 185,90 -175,90', '-175,-60 185,-60 185,-90 -175,-90'] },
  ],
  labels: { Equatorial: '-80,-5', Monsoon: '80,21', Desert: '0,21', Mediterranean: '-58,36', Polar: '60,-77' },
})

/**
 * The key must equal the path of the tool exactly. The climate notes name the colours of the
 * regions, so a colour changed in the map must be changed in the words too, as dark green for
 * Equatorial.
 */
const sheets: Partial<Record<string, { figure: Figure; paragraphs: readonly string[] }>> = {
  'Atlas/Rivers/rivers.pdf': {
    figure: riversOfIndia,
    paragraphs: [
      'The Indus rises in Tibet, crosses Ladakh and reaches the Arabian Sea.',
      'The Ganga flows about 2,500 km from Gangotri to the Bay of Bengal.',
      'The Brahmaputra waters the valley of Assam.',
      'The Narmada rises at Amarkantak and flows west through a rift valley.',
      'The Godavari rises near Nashik and is the longest river of the peninsula.',
      'The Kaveri rises in Kodagu and ends in a delta in Tamil Nadu.',
    ],
  },
  'Atlas/Climates/climates.pdf': {
    figure: climatesOfTheWorld,
    paragraphs: [
      'Equatorial (dark green): hot all year, with rain on most afternoons. The Amazon and Congo basins.',
      'Monsoon (light green): a wet summer and a dry winter. India and South-East Asia.',
      'Desert (yellow): less than 250 mm of rain a year. The Sahara and the Thar.',
      'Mediterranean (red): a dry summer and a mild, wet winter. Italy and central Chile.',
      'Polar (white): frozen for most of the year, with little snowfall. Greenland and Antarctica.',
    ],
  },
}

/** Returns the PDF of an atlas tool: a map with notes. Undefined for any other tool. */
export function atlasSheet({ name, description, path }: Tool): Uint8Array | undefined {
  const sheet = sheets[path]
  // The map and notes come from the table, the heading and subheading from the tool. No answer
  // lines are asked for, since a sheet puts no questions.
  return sheet && pdfDocument({ ...sheet, heading: name, subheading: description, colour: '#0369a1', answerLines: 0 })
}
