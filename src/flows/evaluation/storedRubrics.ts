// The rubrics of a downloaded schedule, and the levels chosen for its students.
import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import type { ChosenLevels, Rubric } from '../../base/marks/rubrics'
import { rowsInsertion } from '../../base/sql/insertion'
import { type Sql, sql } from '../../base/sql/sql'
import { StringToASCII } from '../../base/text/text'
import { ExecArrOfQrys } from '../../database/access'

/** Builds the statements that replace a schedule's rubrics with those of a reply. One without rubrics changes nothing. */
export function rubricReplacement(scheduleid: string, rubrics: readonly Rubric[]): Sql[] {
  if (!rubrics.length) return []
  const levels = rubrics.flatMap(rubric =>
    rubric.levels.map(({ id, name, description }) => ({
      scheduleid,
      RubricId: rubric.id,
      GradeId: id,
      GradeName: StringToASCII(name),
      GradeDescription: StringToASCII(description),
    })),
  )
  return [
    sql`delete from Rubrics where scheduleid = ${scheduleid}`,
    sql`delete from Grade where scheduleid = ${scheduleid}`,
    ...rowsInsertion(
      'Rubrics',
      rubrics.map(({ id, name }) => ({ scheduleid, RubricId: id, RubricsName: name })),
    ),
    ...rowsInsertion('Grade', levels),
  ]
}

export const levelInsertions = (
  scheduleid: string,
  scheduleuserid: string,
  chosen: ChosenLevels,
  UploadedStatus: '' | typeof NOT_UPLOADED,
) =>
  rowsInsertion(
    'UserGrade',
    [...chosen].map(([RubricId, SelectedGradeId]) => ({ scheduleid, scheduleuserid, RubricId, SelectedGradeId, UploadedStatus })),
  )

/**
 * Returns a builder of the statements that store a student's levels from a reply. Call it before the request: levels that wait, or
 * that the school accepts from then on, are newer than the reply and stay. With `replacesAll`, others that the reply lacks are
 * deleted: those of work that was sent back do not count for the next hand-in.
 */
export async function schoolLevelWriter(
  scheduleId: string,
  { replacesAll = false } = {},
): Promise<(scheduleUserId: string, chosen: ChosenLevels) => Sql[]> {
  await ExecArrOfQrys([sql`update UserGrade set UploadedStatus = '' where UploadedStatus = ${UPLOADED}`])
  return (scheduleUserId, chosen) => {
    const ofStudent = sql`UserGrade where scheduleid = ${scheduleId} and scheduleuserid = ${scheduleUserId}`
    const isNewer = sql`UploadedStatus in (${NOT_UPLOADED}, ${UPLOADED})`
    const insertions = [...chosen].flatMap(level =>
      levelInsertions(scheduleId, scheduleUserId, new Map([level]), '').map(
        insert => sql`${insert} where not exists (select 1 from ${ofStudent} and RubricId = ${level[0]} and ${isNewer})`,
      ),
    )
    return replacesAll ? [sql`delete from ${ofStudent} and ${isNewer} is not true`, ...insertions] : insertions
  }
}
