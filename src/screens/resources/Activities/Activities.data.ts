// Not used by the app.
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { type Sharer, sharerOf } from '../../../ui/resources/sharedBy'

export interface Activity {
  id: string
  name: string
  /** The id by which it is previewed and assigned. */
  refId: string
  /** The chapter or concept that it is tagged to, if any. */
  nodeId: string
  sharer: Sharer
}

interface Selection {
  planId: string
  /** Empty for the whole subject. A chapter does not include its concepts. */
  nodeId: string
  createdBy: string
}

export async function storedActivities({ planId, nodeId, createdBy }: Selection): Promise<Activity[]> {
  const rows = await selectRecords<Row<'AssignmentPreview_metadata'>>(sql`
    select AssignmentId, AssignmentTitle, AssetRefId, NodeId, SharedByName, SharedByOrgName from AssignmentPreview_metadata
    where UserId = ${store.get('UserID')} and planclasid = ${planId} and CreatedBy = ${createdBy}
      ${nodeId ? sql`and NodeId = ${nodeId}` : sql``}
    order by Id`)
  return rows.map(row => ({
    id: String(row.AssignmentId),
    name: ASCIIToString(row.AssignmentTitle),
    refId: row.AssetRefId ?? '',
    nodeId: row.NodeId ?? '',
    sharer: sharerOf(row),
  }))
}
