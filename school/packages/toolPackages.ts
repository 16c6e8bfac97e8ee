import { basename } from 'node:path'
import type { LearningTools, Tool } from '../world/types/toolTypes'
import type { ZipContent } from '../zips'
import { pdfDocument } from './pdfDocument'

const toolboxPages = import.meta.glob<string>('./*/index.html', { base: './toolbox', query: '?raw', import: 'default', eager: true })

const atlasPages: Record<string, readonly string[]> = {
  'Atlas/Rivers/rivers.pdf': [
    'The Indus rises in Tibet, crosses Ladakh and reaches the Arabian Sea.',
    'The Ganga is fed by the Gangotri glacier and flows about 2,500 km to the Bay of Bengal.',
    'The Brahmaputra enters India in Arunachal Pradesh and waters the valley of Assam.',
    'The Narmada rises at Amarkantak and flows west through a rift valley.',
    'The Godavari rises near Nashik and is the longest river of the peninsula.',
    'The Kaveri rises in Kodagu and ends in the rice fields of its delta in Tamil Nadu.',
  ],
  'Atlas/Climates/climates.pdf': [
    'Equatorial: hot all year, with rain on most afternoons. The Amazon and Congo basins.',
    'Monsoon: a wet summer and a dry winter. India and South-East Asia.',
    'Desert: less than 250 mm of rain a year. The Sahara and the Thar.',
    'Mediterranean: a dry summer and a mild, wet winter. Italy and central Chile.',
    'Polar: frozen for most of the year, with little snowfall. Greenland and Antarctica.',
  ],
}

/** Returns the files of an atlas or toolbox tool, or undefined if there is no such tool. */
export function toolPackageOf({ atlas, toolbox }: LearningTools, assetId: string): ZipContent | undefined {
  const tool = [...atlas, ...toolbox.flatMap(({ tools }) => tools)].find(({ id }) => `${id}2` === assetId)
  const file = tool && (toolboxPages[tool.path.replace('ToolBox', '.')] ?? atlasSheet(tool))
  return file ? { [basename(tool.path)]: file } : undefined
}

function atlasSheet({ name, description, path }: Tool): Uint8Array | undefined {
  const paragraphs = atlasPages[path]
  return paragraphs && pdfDocument({ heading: name, subheading: description, colour: '#0369a1', paragraphs, answerLines: 0 })
}
