import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { launchApp } from '../../../plugin/launchers'

/**
 * Opens a period's files in the external viewer, starting with one of them. A `folder` of one blank stands for the folder into which they
 * were unpacked. Not used by the app.
 */
export async function launchPreviewGroupforIos(resourceId: string, periodId: string, folder: string, isShared: '0' | '1'): Promise<void> {
  const rows = await selectRecords<Pick<Row<'LessonResources'>, 'resid' | 'respath' | 'ExtractedDirPath'>>(sql`
    select resid, respath, ExtractedDirPath from LessonResources
    where ScheduleDetailId = ${periodId} and IsShared = ${isShared} and respath <> '' order by Id`)
  if (!rows[0]) return
  // Stored paths already begin with the unpacked folder.
  const unpacked = rows[0].ExtractedDirPath ?? ''
  const paths = rows.map(({ respath }) => ASCIIToString(respath).replace(unpacked, () => (folder === ' ' ? unpacked : folder)))
  store.set('sharedResources', JSON.stringify(paths))
  const position = rows.findIndex(({ resid }) => resid === resourceId)
  await launchApp('resourceviewer', { resources: store.get('sharedResources'), position: String(Math.max(position, 0)) })
}
