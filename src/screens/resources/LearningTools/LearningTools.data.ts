import type { Row } from '../../../base/schema/schema'
import { name, sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import type { PickerEntry } from '../../../ui/forms/topicPicker'
import type { CardDownload } from '../../../ui/resources/downloadLabel'

/** The table of each tab. The tabs are named as the key `activitiesType` spells them. */
export const tableOfTab = { Atlas: 'Atlas', Dictionary: 'Dictionary', ToolBox: 'Toolbox' } as const

export type ToolTab = keyof typeof tableOfTab

export interface Tool {
  assetId: string
  name: string
  /** A path in the preloaded content repository, or the web address of a dictionary. */
  path: string
  /** May hold markup. */
  description: string
  download: CardDownload
}

/** The tools of a tab, or of one toolbox folder. Leaves out paths without a file extension, and repeated assets. */
export async function toolsOf(tab: ToolTab, folderId?: string): Promise<Tool[]> {
  const table = name(tableOfTab[tab])
  const inFolder = folderId === undefined ? sql`true` : sql`FolderID = ${folderId}`
  const rows = await selectRecords<Row<'Dictionary'>>(sql`
    select AssetId, ResourceName, ResourcePath, Description, Downloaded from ${table}
    where Id in (select min(Id) from ${table} where ResourcePath like '%.%' and ${inFolder} group by AssetId) order by Id`)
  return rows.map(row => ({
    assetId: String(row.AssetId),
    name: ASCIIToString(row.ResourceName),
    path: ASCIIToString(row.ResourcePath),
    description: ASCIIToString(row.Description),
    download: { state: Number(row.Downloaded) },
  }))
}

export const allFolders: PickerEntry = { value: 'AllActivities', title: 'All', text: 'All' }

/** The toolbox's folders as a flat list. */
export async function toolboxFolders(): Promise<PickerEntry[]> {
  const rows = await selectRecords<Row<'ToolboxChildNodes'>>(sql`select FolderID, FolderName from ToolboxChildNodes order by Id`)
  return rows.map(row => {
    const title = ASCIIToString(row.FolderName)
    return { value: row.FolderID ?? '', title, text: title }
  })
}
