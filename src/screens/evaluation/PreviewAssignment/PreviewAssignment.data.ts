/*
 * Downloads an assignment for preview, replaces the stored preview rows with it, and reads the
 * first one back for display. The request is built from ids in the store, the reply is unpacked to
 * XML, and `parseAssignPreviewXML` turns that into SQL statements. Rows marked 'preview' are the
 * only ones replaced or read, so others in the same table stay untouched.
 */
import type { Row } from '../../../base/schema/schema'
import { rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatWebServiceDate } from '../../../base/time/dates'
import { attributeOf, elementsOf, textOf, xml } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { taskColumns } from '../../../flows/evaluation/assignmentRows'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, zippedReplyOptions } from '../../../webservice/zip'

export type PreviewedTask = Pick<Row<'AssignmentPreview'>, 'name' | 'Description' | 'Path' | 'pathName' | 'ExtractedPath'>

/** Fetches the chosen assignment, stores it in place of the last preview, and returns its first entry. */
export async function fetchAssignmentPreview(): Promise<PreviewedTask | undefined> {
  // Read once, before the first await, so that the request and the later update of the listing
  // concern the same assignment even if the store changes meanwhile.
  const refId = store.get('AssetRefId')
  const reply = await sendGeneralWebServiceRequest(
    xml`<PreviewAssignments><PreviewAssignment userid="${store.get('UserID')}" ClassSectionId="${store.get('ClassSectionId')}" SubjectId="${store.get('subjectId')}" TopicId="${store.get('AssetNodeId')}" AssignmentId="${refId}"/></PreviewAssignments>`,
  )
  const content = await hndlWSResp(reply, { ...zippedReplyOptions, refusalMessage: SERVER_ERROR, keepFilesFor: 'AssignmentPreview' })
  await parseAssignPreviewXML(content, refId)
  // Reads from the table and not from the reply. If the reply held no tasks, the old rows are gone
  // and nothing was inserted, so the result is undefined.
  const [first] = await selectRecords<PreviewedTask>(sql`
    select name, Description, Path, pathName, ExtractedPath from AssignmentPreview where viewtype = 'preview' order by id limit 1`)
  return first
}

async function parseAssignPreviewXML(content: Element, refId: string): Promise<void> {
  // Only the first `assignmentMeta` counts. Without one there are no tasks, and the last preview
  // is still deleted.
  const [meta] = elementsOf(content, 'assignmentMeta')
  // The keys after the spread win over columns of the same name from `taskColumns`. Every task
  // gets the same extraction folder, since it is read from the whole reply.
  const tasks = (meta ? elementsOf(meta, 'assignment') : []).map(task => ({
    ...taskColumns(task),
    Description: attributeOf(task, 'assetdescription'),
    Path: attributeOf(task, 'resourcepaths'),
    scheduleid: attributeOf(task, 'scheduleid'),
    ExtractedPath: textOf(content, 'ExtractedDirectoryPath'),
    viewtype: 'preview',
  }))
  // The delete must stay ahead of the insertion: the new rows are marked 'preview' too and would
  // be removed with the old ones. The listing is updated only if tasks arrived.
  await writeRowsAndDeleteFiles([
    sql`delete from AssignmentPreview where viewtype = 'preview'`,
    ...(meta && tasks.length ? [listingUpdate(meta, refId)] : []),
    ...rowsInsertion('AssignmentPreview', tasks),
  ])
  // Without tasks no row was inserted that could refer to the unpacked files, so they are deleted
  // here.
  if (!tasks.length) await deleteFilesOf(content)
}

/** Refreshes the assignment's row in the list of activities. */
function listingUpdate(meta: Element, refId: string) {
  const read = (name: string) => attributeOf(meta, name)
  const date = (name: string) => formatWebServiceDate(read(name), DATE_TIME_FRMT_SQLITE)
  // Changes nothing if the list has no preview row with this `AssetRefId`. An empty
  // `assetsubtypeid` is stored as 0, and the last three columns are reset whatever they held.
  return sql`
    update AssignmentPreview_metadata set start_date = ${date('startdate')}, end_date = ${date('enddate')},
      ScheduledUserId = ${read('scheduleuserid')}, assetsubtypeid = ${read('assetsubtypeid') || 0},
      scheduledetailid = ${read('scheduledetailid')}, assetpath = ${read('assetpath')}, folderpath = ${read('folderpath')},
      TRead = 0, TTDRetrieveDate = '', SyncToCalendar = 0
    where viewtype = 'preview' and AssetRefId = ${refId}`
}
