import { basename } from 'node:path'
import type { LearningTools } from '../world/types/toolTypes'
import type { ZipContent } from '../zips'
import { atlasSheet } from './atlas/atlasSheets'

const toolboxPages = import.meta.glob<string>('./*/index.html', { base: './toolbox', query: '?raw', import: 'default', eager: true })

/** Returns the files of an atlas or toolbox tool, or undefined if there is no such tool. */
export function toolPackageOf({ atlas, toolbox }: LearningTools, assetId: string): ZipContent | undefined {
  const tool = [...atlas, ...toolbox.flatMap(({ tools }) => tools)].find(({ id }) => `${id}2` === assetId)
  const file = tool && (toolboxPages[tool.path.replace('ToolBox', '.')] ?? atlasSheet(tool))
  return file ? { [basename(tool.path)]: file } : undefined
}
