import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import { gradingsRequest, isGraded } from '../../base/marks/rubrics'
import { sql } from '../../base/sql/sql'
import { selectRows, transaction } from '../database/client'
import type { Sender } from './sender'
import { submit } from './submit'

/** Sends all of a student's chosen rubric levels, if any of them waits. */
export const sendLevels: Sender = async student => {
  const ofStudent = sql`scheduleuserid = ${student.scheduleUserId} and scheduleid = ${student.scheduleId}`
  const sent = await selectRows<{ rubricId: string; levelId: string; flag: string | null }>(sql`
    select RubricId as rubricId, SelectedGradeId as levelId, UploadedStatus as flag from UserGrade where ${ofStudent} order by Id`)
  if (!sent.some(({ flag }) => flag === NOT_UPLOADED)) return 'done'

  const content = await submit(gradingsRequest(student, student, new Map(sent.map(({ rubricId, levelId }) => [rubricId, levelId]))))
  if (!content || !isGraded(content)) return 'refused'

  await transaction(
    sent.map(
      ({ rubricId, levelId }) =>
        sql`update UserGrade set UploadedStatus = ${UPLOADED} where ${ofStudent} and RubricId = ${rubricId} and SelectedGradeId = ${levelId}`,
    ),
  )
  return 'done'
}
