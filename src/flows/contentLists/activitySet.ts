/*
 * Fetches one creator's activities for the chosen subject and stores them as `preview` rows of
 * `AssignmentPreview_metadata`. The request's reply goes through `hndlWSResp`, whose document
 * `parseAssignPreviewXML` turns into rows. `attributeByColumn` supplies what comes from the
 * document and `unscheduled` the constants.
 */
import { insertion } from '../../base/sql/insertion'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { ExecArrOfQrys } from '../../database/access'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { hndlWSResp } from '../../webservice/zip'

/** Fetches the subject's activities of this creator. They replace the creator's stored activities of every subject. */
export async function loadSharedOrTeacherCreatedActivitiesContents(createdBy: string): Promise<void> {
  // Read once before the waiting starts, so that the request, the deletion and the new rows use
  // the same teacher.
  const userId = store.get('UserID')
  const listing = xml`<ActivitiesListing userId="${userId}" organizationId="${store.get('organizationId')}" planClassId="${store.get('planClassId')}" searchType="${createdBy}"/>`
  const reply = await sendGeneralWebServiceRequest(xml`<ActivitiesListings>${listing}</ActivitiesListings>`, { isZipRequired: 1 })
  // Stored rows are touched only once the document is there. If the request or `hndlWSResp`
  // rejects, they stay as they were.
  await parseAssignPreviewXML(await hndlWSResp(reply), userId, createdBy)
}

/** Replaces the creator's stored activities by those of the reply. */
function parseAssignPreviewXML(content: Element, userId: string, createdBy: string): Promise<void> {
  const fixed = { ...unscheduled, UserId: userId, CreatedBy: createdBy }
  // Columns and values are matched by position: first the mapped attributes, then the fixed
  // values. A key in both objects would give one column but two values and shift the rest.
  const columns = Object.keys({ ...attributeByColumn, ...fixed }) as (keyof typeof attributeByColumn | keyof typeof fixed)[]
  const rows = elementsOf(content, 'ActivitiesList').map(element => [
    ...Object.values(attributeByColumn).map(attribute => attributeOf(element, attribute)),
    ...Object.values(fixed),
  ])
  // The old rows go first, so activities that the reply no longer lists disappear. Rows with
  // another `viewtype` are left alone.
  return ExecArrOfQrys([
    sql`delete from AssignmentPreview_metadata where viewtype = 'preview' and UserId = ${userId} and CreatedBy = ${createdBy}`,
    insertion('AssignmentPreview_metadata', columns, rows),
  ])
}

/**
 * Keys are columns, values are attributes of an `ActivitiesList` element. `PlanClassID` fills both
 * `SubjectId` and `planclasid`.
 */
const attributeByColumn = {
  AssignmentId: 'ID',
  AssignmentTitle: 'Title',
  AssignmentDescription: 'Description',
  SubjectId: 'PlanClassID',
  assettypename: 'TypeName',
  AssetSubTypeName: 'AssetTypeName',
  planclasid: 'PlanClassID',
  classid: 'ClassID',
  maxMarks: 'MarksAllocated',
  NodeId: 'ThemeId',
  AssetRefId: 'AssetRef',
  SharedByName: 'SharedByName',
  SharedByOrgName: 'SharedByOrgName',
}

/** The schedule ids are empty texts and not NULL, so that the table's unique key keeps one row per activity. */
const unscheduled = {
  viewtype: 'preview',
  ScheduledUserId: '',
  scheduleid: '',
  scheduledetailid: '',
  TopicId: '',
  start_date: '',
  end_date: '',
  assettypeid: '',
  assetsubtypeid: '',
  assetpath: '',
  folderpath: '',
  subthemeid: '',
  TTDRetrieveDate: '',
  TRead: 0,
  SyncToCalendar: 0,
  Downloaded: 0,
  is_submitted: 0,
}
