import type { Row } from '../../../base/schema/schema'
import { rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { attributeOf, elementsOf, textOf, xml } from '../../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { labItemColumns, labMetadataColumns } from '../../../flows/evaluation/labRows'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, previewPackageOptions, RefusedReply } from '../../../webservice/zip'

/** Deletes the last preview with its files. Review copies share the tables and stay. */
export const clearLabPreview = () =>
  writeRowsAndDeleteFiles([
    sql`delete from Activities_metadata where viewtype = 'preview'`,
    sql`delete from TemplateBasedActivity where viewtype = 'preview'`,
  ])

/** Fetches and stores the chosen activity's pack. A refusal stores nothing; other failures are shown and reject. */
export async function fetchLabPreview(): Promise<void> {
  const reply = await sendGeneralWebServiceRequest(previewRequest())
  try {
    await storePreview(await hndlWSResp(reply, { ...previewPackageOptions, keepFilesFor: 'TemplateBasedActivity' }))
  } catch (error) {
    if (!(error instanceof RefusedReply)) throw error
  }
}

/** The spaces before the ids are part of what the platform expects. */
const previewRequest = () =>
  xml`   <PreviewLabActivitys>   <PreviewLabActivity userid=" ${store.get('UserID')}" ClassSectionId=" ${store.get('ClassSectionId')}" SubjectId=" ${store.get('subjectId')}" TopicId=" ${store.get('topicid')}" LabActivityId=" ${store.get('AssetId')}"></PreviewLabActivity>  </PreviewLabActivitys>   `

async function storePreview(content: Element): Promise<void> {
  const folder = textOf(content, 'ExtractedDirectoryPath')
  const metas = elementsOf(content, 'labactivityMeta')
  const metadata = metas.map(meta => ({
    ...labMetadataColumns(meta),
    ActivityId: attributeOf(meta, 'assetid'),
    ScheduledUserId: 0,
    viewtype: 'preview',
  }))
  const items = metas
    .flatMap(meta => elementsOf(meta, 'labactivity'))
    .map(item => ({ ...labItemColumns(item), ExtractedPath: folder, ScheduleUserID: 0, viewtype: 'preview' }))
  await ExecArrOfQrys([...rowsInsertion('Activities_metadata', metadata), ...rowsInsertion('TemplateBasedActivity', items)])
  if (!items.length) await deleteFilesOf(content)
}

/** Returns the total marks and the row that locates the chosen activity's pack, if one is stored. */
export async function storedLabPreview() {
  const rows = await selectRecords<Row<'TemplateBasedActivity'>>(sql`
    select AssetRef, MarksAllocated, ExtractedPath, XMLPATH from TemplateBasedActivity where viewtype = 'preview' order by Id`)
  const location = rows.findLast(({ AssetRef }) => String(AssetRef) === store.get('AssetId'))
  return location && { location, totalMarks: String(rows[0]?.MarksAllocated ?? '') }
}
