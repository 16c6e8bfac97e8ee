// Every period has its own copy of its lesson's files, so only the latest downloads stay. An older period is fetched again when opened.

import { ofPeriods } from '../../../base/liveClass/downloadedPeriods'
import { forgetQuizzesOf } from '../../../base/liveClass/launchedQuizzes'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { quizDeletionsExcept } from '../../../flows/liveClass/quiz/quizPackages'
import { deletePeriodFoldersExcept } from '../../../plugin/files'
import { writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'

/** About a week of teaching. */
export const KEPT_PERIODS = 40

/** The request key of a period's download, after which the device has named this folder. */
export const keyOfFolder = (path: string) => path.split('/').at(-2) ?? ''

/** Deletes the rows, quizzes and files of all but the latest periods, and the files that no row names. */
export async function deleteOldPeriods(): Promise<void> {
  const periods = await selectRecords<{ periodId: string; planId: string; folder: string }>(sql`
    select ScheduleDetailId as periodId, LessonPlanAssetId as planId, ExtractedDirPath as folder from LessonResources
    where ${ofPeriods} group by 1, 2 order by max(Id) desc`)
  const [kept, old] = [periods.slice(0, KEPT_PERIODS), periods.slice(KEPT_PERIODS)]
  forgetQuizzesOf(old.map(({ periodId }) => periodId))
  if (old.length)
    await writeRowsAndDeleteFiles([
      ...old.map(
        ({ periodId, planId }) =>
          sql`delete from LessonResources where ${ofPeriods} and ScheduleDetailId = ${periodId} and LessonPlanAssetId = ${planId}`,
      ),
      sql`delete from PeriodStages where LessonPlanAssetId not in (${kept.map(({ planId }) => planId)})`,
      ...quizDeletionsExcept(kept.map(({ periodId }) => periodId)),
    ])
  await deletePeriodFoldersExcept(kept.map(({ folder }) => keyOfFolder(folder))).catch(error =>
    console.info('Files of old periods stay on the device:', error),
  )
}
