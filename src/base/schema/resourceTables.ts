import { name, type Sql, sql } from '../sql/sql'

/** The tables whose rows name a package that can be downloaded and opened. */
export type ResourceTable = 'LessonResources' | 'Atlas' | 'Toolbox'

/** The condition for all rows of an asset. Resources belong to a teacher, learning tools to the device. */
export const rowsOfAsset = (table: ResourceTable, assetId: string, userId: string) =>
  table === 'LessonResources' ? sql`assetId = ${assetId} and UserId = ${userId}` : sql`AssetId = ${assetId}`

/** The statement that sets the matching rows from "downloading" back to "not downloaded". */
export const resetDownloads = (table: ResourceTable, condition: Sql) =>
  sql`update ${name(table)} set Downloaded = '0' where Downloaded = '2' and ${condition}`
