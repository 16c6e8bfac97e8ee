import { name, type Sql, sql } from '../sql/sql'

/** The tables whose rows name a package that can be downloaded and opened. */
export type ResourceTable = 'LessonResources' | 'Atlas' | 'Toolbox'

/** Identifies a resource or learning tool. One asset can have several rows, which all change together. */
export interface Asset {
  table: ResourceTable
  assetId: string
  /**
   * Set for an asset as a colleague shares it. If the school or the teacher lists it too, that is another asset: its scripts may run,
   * so its files are stored by themselves.
   */
  isShared?: boolean
}

/** The condition for all rows of an asset. Resources belong to a teacher, learning tools to the device. */
export const rowsOfAsset = ({ table, assetId, isShared = false }: Asset, userId: string) =>
  table === 'LessonResources' ? sql`assetId = ${assetId} and UserId = ${userId} and ${areShared(isShared)}` : sql`AssetId = ${assetId}`

/** The condition for the rows of \`LessonResources\` that colleagues share, or for all others. */
export const areShared = (isShared: boolean) => sql`ifnull(lower(CreatedBy) = 'shared', 0) = ${Number(isShared)}`

export const isByColleague = (createdBy: string | null) => createdBy?.toLowerCase() === 'shared'

/** The statement that sets the matching rows from "downloading" back to "not downloaded". */
export const resetDownloads = (table: ResourceTable, condition: Sql) =>
  sql`update ${name(table)} set Downloaded = '0' where Downloaded = '2' and ${condition}`
