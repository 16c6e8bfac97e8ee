import { RESOURCES_FOLDER, SHARED_FOLDER } from '../../base/files/paths'
import { sql } from '../../base/sql/sql'
import { transaction } from '../database/client'
import type { LessonFolder } from './storagePaths'

/** The folder for a lesson's files. Those of a lesson that any list names as a colleague's go where scripts never run. */
export async function folderForLesson(lessonId: string): Promise<LessonFolder> {
  const answers = await transaction([
    sql`select 1 from LessonPlanAsset where LessonPlanId = ${lessonId} and lower(CreatedBy) = 'shared'`,
    sql`select 1 from LessonAsset where LessonAssetID = ${lessonId} and lower(createdBy) = 'shared'`,
  ])
  return answers.some(rows => rows.length) ? SHARED_FOLDER : RESOURCES_FOLDER
}
