import { NOT_UPLOADED, UPLOADED } from '../../base/codes/submissionStates'
import {
  type ChosenLevels,
  gradesRequest,
  gradingsRequest,
  isGraded,
  levelNotSent,
  levelsToSend,
  readGrades,
} from '../../base/marks/rubrics'
import type { WaitingStudent } from '../../base/marks/waitingStudentsQuery'
import { rowInsertion } from '../../base/sql/insertion'
import { sql } from '../../base/sql/sql'
import { ASCIIToString } from '../../base/text/text'
import { readBriefly } from '../../base/wire/readBriefly'
import { selectRows, transaction } from '../database/client'
import { showToast } from '../shell/toasts'
import type { Sender } from './sender'
import { doesSchoolAnswer, submit } from './submit'

interface StoredLevel {
  rubricId: string
  levelId: string
  waits: 0 | 1
}

/**
 * Sends all levels of a student on whom the teacher has chosen any: the school may take a missing one for none. Those that she has
 * not changed go out as the school has them by now.
 */
export const sendLevels: Sender = async student => {
  if (!(await readStoredLevels(student)).some(({ waits }) => waits)) return 'done'
  const atSchool = await readBriefly('levels', signal => readSchoolLevels(student, signal), { doesSchoolAnswer })
  // The teacher may have discarded the levels meanwhile, or chosen others.
  const stored = await readStoredLevels(student)
  const waiting = chosenOf(stored.filter(({ waits }) => waits))
  if (!waiting.size) return 'done'

  const { sent, withdrawn } = atSchool ? levelsToSend(atSchool, waiting) : { sent: chosenOf(stored), withdrawn: [] }
  if (withdrawn.length < waiting.size) {
    const content = await submit(gradingsRequest(student, student, sent))
    if (!content || !isGraded(content)) return 'refused'
  }
  const ofStudent = sql`UserGrade where scheduleid = ${student.scheduleId} and scheduleuserid = ${student.scheduleUserId}`
  const isFlagged = sql`UploadedStatus = ${NOT_UPLOADED}`
  await transaction([
    ...withdrawn.map(
      ([rubricId, levelId]) => sql`delete from ${ofStudent} and RubricId = ${rubricId} and SelectedGradeId = ${levelId} and ${isFlagged}`,
    ),
    // A level that was chosen meanwhile goes on waiting, and a rejection has deleted them all.
    ...[...sent].map(
      ([rubricId, levelId]) => sql`${levelInsertion(student, rubricId, levelId)}
        where exists (select 1 from ${ofStudent})
          and not exists (select 1 from ${ofStudent} and RubricId = ${rubricId} and SelectedGradeId <> ${levelId} and ${isFlagged})`,
    ),
  ])
  if (withdrawn.length) showToast(levelNotSent(ASCIIToString(student.fullName)))
  return 'done'
}

const chosenOf = (levels: readonly StoredLevel[]): ChosenLevels => new Map(levels.map(({ rubricId, levelId }) => [rubricId, levelId]))

const levelInsertion = ({ scheduleId, scheduleUserId }: WaitingStudent, RubricId: string, SelectedGradeId: string) =>
  rowInsertion('UserGrade', { scheduleid: scheduleId, scheduleuserid: scheduleUserId, RubricId, SelectedGradeId, UploadedStatus: UPLOADED })

/** Reads the levels that wait, and the others that the school offered last, in page order. */
const readStoredLevels = ({ scheduleId, scheduleUserId }: WaitingStudent) =>
  selectRows<StoredLevel>(sql`
    select RubricId as rubricId, SelectedGradeId as levelId, UploadedStatus is ${NOT_UPLOADED} as waits
    from UserGrade level left join Rubrics rubric using (scheduleid, RubricId)
    where scheduleid = ${scheduleId} and scheduleuserid = ${scheduleUserId}
      and (waits or exists (
        select 1 from Grade where Grade.scheduleid = ${scheduleId} and Grade.RubricId = level.RubricId and GradeId = SelectedGradeId))
    order by rubric.Id, level.Id`)

/** Returns undefined if the reply holds no rubrics: no level could be sent then, and a later reply may hold them again. */
async function readSchoolLevels(student: WaitingStudent, signal: AbortSignal) {
  const content = await submit(gradesRequest(student, student), undefined, signal)
  const read = content && readGrades(content)
  return read?.rubrics.length ? read : undefined
}
