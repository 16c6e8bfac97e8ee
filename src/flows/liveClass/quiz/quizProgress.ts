import { QUIZ_ATTEMPTED } from '../../../base/codes/submissionStates'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'

type Attendance = Pick<Row<'StudentAttendance'>, 'ScheduleUserId' | 'Presence' | 'active' | 'Submitted'>

/**
 * Counts a quiz's students and their answers from the tables. Students who are offline count as present, but only those online
 * are waited for.
 */
export async function readQuizProgress(scheduleId: string) {
  const [students, questions] = await Promise.all([
    selectRecords<Attendance>(
      sql`select ScheduleUserId, Presence, active, Submitted from StudentAttendance where ScheduleId = ${scheduleId}`,
    ),
    selectRecords<{ attempted: number }>(sql`
      select ifnull(attempted, 0) as attempted from inClassQuestions
      left join (
        select QuestionID, count(*) as attempted from inClassAssessmentTrack
        where ScheduleID = ${scheduleId} and attemptedStatus = ${QUIZ_ATTEMPTED} group by QuestionID
      ) on QuestionID = QId
      where ScheduleID = ${scheduleId} order by cast(QuestionOrder as integer)`),
  ])
  const present = students.filter(({ Presence }) => Presence === '1')
  const online = present.filter(({ active }) => active === '1')
  return {
    scheduleUserIds: students.map(({ ScheduleUserId }) => ScheduleUserId),
    present: present.length,
    online: online.length,
    /** Who began and has not handed in, online or not. */
    writing: present.filter(({ Submitted }) => Submitted !== '1').length,
    submitted: online.filter(({ Submitted }) => Submitted === '1').length,
    attempted: questions.map(({ attempted }) => attempted),
  }
}
