import type { LearningTools, Tool } from '../world/types/toolTypes'
import type { Table } from './table'

/** The learning tools, which are the same for all teachers. */
export const learningTools = ({ atlas, dictionary, toolbox }: LearningTools, userId: string, now: string): Table[] => [
  toolTable(
    'Atlas',
    atlas.map(tool => toolRow(tool, 'PDF')),
  ),
  toolTable(
    'Dictionary',
    dictionary.map(tool => toolRow(tool, 'Link')),
  ),
  toolTable(
    'Toolbox',
    toolbox.flatMap(folder => folder.tools.map(tool => toolRow(tool, 'HTML', folder.id))),
  ),
  {
    name: 'ToolboxChildNodes',
    scope: {},
    rows: toolbox.map(({ id, name }) => ({
      FolderID: id,
      FolderName: name,
      ParentFolderID: '0',
      IsParentFolderSpecial: '0',
      IsSpecialFolder: '0',
      TransactionType: '',
    })),
  },
  { name: 'LearningToolsMetadataDownload', scope: { UserID: userId }, rows: [{ UserID: userId, DownloadStatus: 1, LastSyncTime: now }] },
]

const toolTable = (name: string, rows: Table['rows']): Table => ({ name, scope: {}, key: ['ResourceId'], rows })

const toolRow = ({ id, name, description, path }: Tool, type: string, folderId = '') => ({
  ResourceId: id,
  Code: `L${id}`,
  PackageId: `${id}1`,
  ResourceType: type,
  ResourcePath: path,
  AssetId: `${id}2`,
  ResourceName: name,
  WorkBookType: '',
  Description: description,
  FolderID: folderId,
  TransactionType: '',
})
