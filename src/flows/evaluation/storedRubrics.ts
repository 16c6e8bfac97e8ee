// The rubrics of a downloaded schedule, and the levels chosen for its students.
import { NOT_UPLOADED } from '../../base/codes/submissionStates'
import type { ChosenLevels, Rubric } from '../../base/marks/rubrics'
import { rowsInsertion } from '../../base/sql/insertion'
import { type Sql, sql } from '../../base/sql/sql'
import { StringToASCII } from '../../base/text/text'
import { selectRecords } from '../../database/access'

export const rubricInsertions = (scheduleid: string, rubrics: readonly Rubric[]): Sql[] => [
  ...rowsInsertion(
    'Rubrics',
    rubrics.map(({ id, name }) => ({ scheduleid, RubricId: id, RubricsName: name })),
  ),
  ...rowsInsertion(
    'Grade',
    rubrics.flatMap(rubric =>
      rubric.levels.map(({ id, name, description }) => ({
        scheduleid,
        RubricId: rubric.id,
        GradeId: id,
        GradeName: StringToASCII(name),
        GradeDescription: StringToASCII(description),
      })),
    ),
  ),
]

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
 * Returns a builder of the statements that store a student's levels from a reply, except where levels wait. Call it before the
 * request: the uploader may deliver waiting levels while the reply, with the older ones, is on its way. With `replacesAll`,
 * levels that the reply lacks are deleted: those of work that was sent back do not count for the next hand-in.
 */
export async function schoolLevelWriter(
  scheduleId: string,
  { replacesAll = false } = {},
): Promise<(scheduleUserId: string, chosen: ChosenLevels) => Sql[]> {
  const waiting = sql`select scheduleuserid as id from UserGrade where UploadedStatus = ${NOT_UPLOADED}`
  const waitedBefore = await selectRecords<{ id: string }>(waiting)
  return (scheduleUserId, chosen) => {
    if (waitedBefore.some(({ id }) => id === scheduleUserId)) return []
    const mayChange = sql`${scheduleUserId} not in (${waiting})`
    const deletion = sql`delete from UserGrade where scheduleid = ${scheduleId} and scheduleuserid = ${scheduleUserId} and ${mayChange}`
    const insertions = levelInsertions(scheduleId, scheduleUserId, chosen, '').map(insert => sql`${insert} where ${mayChange}`)
    return replacesAll ? [deletion, ...insertions] : insertions
  }
}
