import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import { gradingsRequest, isGraded } from '../../base/marks/rubrics'
import { sql } from '../../base/sql/sql'
import { selectRows, transaction } from '../database/client'
import type { Sender } from './sender'
import { submit } from './submit'

/** Sends the student's rubric levels that wait. */
export const sendLevels: Sender = async student => {
  const isFlagged = sql`scheduleuserid = ${student.scheduleUserId} and scheduleid = ${student.scheduleId}
    and UploadedStatus = ${NOT_UPLOADED}`
  const sent = await selectRows<{ rubricId: string; levelId: string }>(sql`
    select RubricId as rubricId, SelectedGradeId as levelId from UserGrade where ${isFlagged} order by Id`)
  if (!sent.length) return 'done'

  const content = await submit(gradingsRequest(student, student, new Map(sent.map(({ rubricId, levelId }) => [rubricId, levelId]))))
  if (!content || !isGraded(content)) return 'refused'

  await transaction(
    sent.map(
      ({ rubricId, levelId }) =>
        sql`update UserGrade set UploadedStatus = ${UPLOADED} where ${isFlagged} and RubricId = ${rubricId} and SelectedGradeId = ${levelId}`,
    ),
  )
  return 'done'
}
