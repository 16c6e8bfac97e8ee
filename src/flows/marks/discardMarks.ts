// The teacher's way out for marks that the school will never accept, such as those of a withdrawn schedule.
import { NOT_UPLOADED, NOTATTEMPTEDSTUDENTS, SUBMITTED_AND_NOT_MARKED } from '../../base/codes/submissionStates'
import { noOwnEvaluations } from '../../base/marks/editRemarks'
import { typedValues } from '../../base/marks/typedValues'
import { type WaitingKind, waitingKinds } from '../../base/marks/waiting'
import { type WaitingStudent, waitingStudentsQuery } from '../../base/marks/waitingStudentsQuery'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { nameList } from '../../base/text/nameList'
import { ASCIIToString } from '../../base/text/text'
import { ExecArrOfQrys, selectRecords } from '../../database/access'
import { busy } from '../../frame/lifecycle/busy'
import { askToConfirm, showAlert } from '../../plugin/dialogs'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'
import { fetchSchedules } from '../reports/fetchSchedules'

/** Asks, and then discards the signed-in teacher's waiting marks in these schedules. */
export async function discardWaitingMarks(schedules: readonly { kind: WaitingKind; id: string }[]): Promise<void> {
  // The waiting marks are read anew, so a given schedule that has none left drops out. Kind and id
  // must both match.
  const waiting = await selectRecords<WaitingStudent>(waitingStudentsQuery(store.get('UserID')))
  const students = waiting.filter(student => schedules.some(({ kind, id }) => kind === student.kind && id === student.scheduleId))
  if (!students.length) return showAlert(noOwnEvaluations('discard'))

  const names = nameList(students.map(({ fullName }) => ASCIIToString(fullName)))
  const question = `Discard the unsent marks and remarks for ${names}? The school does not have them, and they cannot be brought back.`
  // Nothing has been changed up to here, so Keep leaves the marks waiting.
  if (!(await askToConfirm(question, { title: 'Discard evaluations', no: 'Keep', yes: 'Discard' }))) return
  await busy(async () => {
    // Each student contributes two statements, so three students make six. They run before the
    // network check, which lets a teacher discard offline; the emptied rows then stay until a
    // report is fetched.
    await ExecArrOfQrys(students.flatMap(discardStatements))
    CustomMessage('The unsent evaluations were discarded.')
    if (await networkCheck()) await refreshReports(students)
  })
}

/** The values that the typed ones replaced are not kept, so the rows are emptied until the next report. */
function discardStatements({ kind, scheduleUserId }: WaitingStudent): Sql[] {
  const ofStudent = sql`ScheduleUserID = ${scheduleUserId}`
  // Limits the change to rows still waiting for upload. Rows of the same student with another
  // UploadedStatus keep their values.
  const isFlagged = sql`${ofStudent} and UploadedStatus = ${NOT_UPLOADED}`
  // One answer with IsEvaluated = 1 removes all of the student's answers: of five answers with one
  // marked here, none stays. If only a remark is waiting, the answers remain. In the update,
  // SQLite evaluates every expression with the old row, so iif still sees RemarksWaiting as it was
  // before it is set to 0.
  if (kind === 'test')
    return [
      sql`delete from AssessmentTrackSubmitted
        where ${ofStudent} and exists (select 1 from AssessmentTrackSubmitted where ${ofStudent} and IsEvaluated = 1)`,
      sql`update TestReportUserDetails
        set Remarks = iif(RemarksWaiting, '', Remarks), RemarksWaiting = 0, UploadedStatus = null where ${isFlagged}`,
    ]
  // A typed column keeps its value only where its flag is 0. Likewise, a student with MarksWaiting
  // = 0 keeps ResultStat and status, while waiting marks put the student back to submitted and not
  // marked. The delete tests the UploadedStatus of UserGrade itself, so the update before it does
  // not hide those rows.
  return [
    sql`update ${name(waitingKinds[kind].students)} set UploadedStatus = null,
        ${Object.values(typedValues).map(({ column, flag }) => sql`${name(column)} = iif(${name(flag)} = 0, ${name(column)}, '')`)},
        ResultStat = iif(MarksWaiting = 0, ResultStat, ${NOTATTEMPTEDSTUDENTS}),
        status = iif(MarksWaiting = 0, status, ${SUBMITTED_AND_NOT_MARKED})
      where ${isFlagged}`,
    sql`delete from UserGrade where ${isFlagged}`,
  ]
}

/** Brings back the school's values, and removes schedules that it has withdrawn. */
async function refreshReports(students: readonly WaitingStudent[]): Promise<void> {
  // Students with the same kind, section and subject share one request: thirty from one class need
  // one, not thirty.
  const onePerReport = new Map(students.map(student => [`${student.kind} ${student.classSectionId} ${student.subjectId}`, student]))
  // The first fetch that yields nothing ends the loop, and the remaining reports are not
  // requested. The discarding is already done by then and is not undone.
  for (const { kind, classSectionId, subjectId } of onePerReport.values())
    if (!(await fetchSchedules({ classSectionId, subjectId }, { extent: 'all', kind }))) return
}
