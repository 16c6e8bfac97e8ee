/*
 * Sets up the evaluation page for lab activities. The page's `readWork` finds where a student's
 * stored copy lies and loads the pack from there, and the pack viewer draws it in review mode.
 */
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import type { PackLocation } from '../../../flows/activityPack/packFiles'
import { type LoadedPack, loadPack, packViewer } from '../../../flows/activityPack/packViewer'
import { evaluationPage } from '../../../flows/evaluation/evaluationPage'
import type { WorkStudent } from '../../../flows/evaluation/workStudents'
import { askToConfirm } from '../../../plugin/dialogs'

// `displayLabReview` can be named here ahead of its definition because function declarations are
// hoisted.
evaluationPage<LoadedPack>('ReviewLabActivity', {
  kind: 'labActivity',
  readWork: displayLabReview,
  workView: packViewer({ isReview: true }),
  confirmExit: () => askToConfirm('Do you wish to exit from review?'),
})

/** Reads the pack of a student's stored copy. Of several items, the last one counts. */
async function displayLabReview({ assetId, scheduleUserId }: WorkStudent, scheduleId: string): Promise<LoadedPack | undefined> {
  // Descending order with a limit of one picks the last item. All three ids must match, so another
  // student's or schedule's copy is not taken.
  const [location] = await selectRecords<PackLocation>(sql`
    select ExtractedPath, XMLPATH from TemplateBasedActivity
    where viewtype = 'review' and AssetRef = ${assetId} and scheduleid = ${scheduleId} and ScheduleUserID = ${scheduleUserId}
    order by Id desc limit 1`)
  // Without a stored copy the result is undefined and no pack is loaded.
  return location && loadPack(location)
}
