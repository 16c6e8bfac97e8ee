import { NOT_UPLOADED } from '../../../base/codes/submissionStates'
import { type ChosenLevels, gradesRequest, gradingsRequest, isGraded, type Rubric, readGrades } from '../../../base/marks/rubrics'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { ASCIIToString } from '../../../base/text/text'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import { levelInsertions, rubricReplacement, schoolLevelWriter } from '../../../flows/evaluation/storedRubrics'
import { currentScope } from '../../../flows/evaluation/workStudents'
import { presentContent } from '../../../webservice/presentContent'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, RefusedReply } from '../../../webservice/zip'

export interface Grading {
  rubrics: readonly Rubric[]
  chosen: ChosenLevels
  /** Downloaded rubrics can be graded without a network. */
  mode: 'downloaded' | 'online'
}

const gradedStudent = () => ({ studentId: store.get('StudentID'), scheduleUserId: store.get('ScheduleUserId') })

/** Reads a schedule's downloaded rubrics with the student's levels; undefined if it has none. */
export async function fetchRubricsFromDb(scheduleId: string): Promise<Grading | undefined> {
  const ofSchedule = sql`scheduleid = ${scheduleId}`
  const [rubrics, grades, levels] = await Promise.all([
    selectRecords<Row<'Rubrics'>>(sql`select * from Rubrics where ${ofSchedule} order by Id`),
    selectRecords<Row<'Grade'>>(sql`select * from Grade where ${ofSchedule} order by Id`),
    selectRecords<Row<'UserGrade'>>(
      sql`select * from UserGrade where ${ofSchedule} and scheduleuserid = ${gradedStudent().scheduleUserId}`,
    ),
  ])
  if (!rubrics.length) return undefined
  const rubricOf = ({ RubricId, RubricsName }: Row<'Rubrics'>): Rubric => ({
    id: RubricId ?? '',
    name: RubricsName ?? '',
    levels: grades
      .filter(grade => grade.RubricId === RubricId)
      .map(grade => ({
        id: grade.GradeId ?? '',
        name: ASCIIToString(grade.GradeName),
        description: ASCIIToString(grade.GradeDescription),
      })),
  })
  const isOffered = (level: Row<'UserGrade'>) =>
    grades.some(grade => grade.RubricId === level.RubricId && grade.GradeId === level.SelectedGradeId)
  return {
    mode: 'downloaded',
    rubrics: rubrics.map(rubricOf).filter(rubric => rubric.levels.length),
    chosen: new Map(levels.filter(isOffered).map(level => [level.RubricId ?? '', level.SelectedGradeId ?? ''])),
  }
}

/**
 * Asks the school for rubrics and levels. Downloaded ones are updated, except for levels that wait. Rejects after a toast, or without
 * one in the background.
 */
export async function fillRubricsDataFromService(scheduleId: string, { isInBackground = false } = {}): Promise<Grading> {
  const student = gradedStudent()
  const storeLevels = await schoolLevelWriter(scheduleId)
  const reply = await sendGeneralWebServiceRequest(gradesRequest(currentScope(), student))
  const stored = await fetchRubricsFromDb(scheduleId)
  const content = await hndlWSResp(reply, { refusalMessage: SERVER_ERROR, isInBackground })
  const { rubrics, chosen } = readGrades(content)
  if (stored) await ExecArrOfQrys([...rubricReplacement(scheduleId, rubrics), ...storeLevels(student.scheduleUserId, chosen)])
  return (await fetchRubricsFromDb(scheduleId)) ?? { mode: 'online', rubrics, chosen }
}

/**
 * Stores the levels as waiting, and returns all that wait for the student. The report row is not flagged, or the uploader would send marks
 * that nobody gave.
 */
export async function updateRubricsToDb(scheduleId: string, chosen: ChosenLevels): Promise<ChosenLevels> {
  const { scheduleUserId } = gradedStudent()
  await ExecArrOfQrys(levelInsertions(scheduleId, scheduleUserId, chosen, NOT_UPLOADED))
  const waiting = await selectRecords<Row<'UserGrade'>>(sql`
    select * from UserGrade where scheduleid = ${scheduleId} and scheduleuserid = ${scheduleUserId} and UploadedStatus = ${NOT_UPLOADED}`)
  return new Map(waiting.map(({ RubricId, SelectedGradeId }) => [RubricId ?? '', SelectedGradeId ?? '']))
}

/** Returns the rubrics and levels that the school has by now, or those shown: see `presentContent`. */
export async function presentGrading(shown: Grading): Promise<Grading> {
  const content = await presentContent(gradesRequest(currentScope(), gradedStudent()))
  const read = content && readGrades(content)
  return read?.rubrics.length ? { ...shown, ...read } : shown
}

/** Sends all levels of the student without storing them. Rejects after a toast if the school does not answer. */
export async function sendWSForUpdateRubrics(chosen: ChosenLevels): Promise<'accepted' | 'refused'> {
  const reply = await sendGeneralWebServiceRequest(gradingsRequest(currentScope(), gradedStudent(), chosen))
  try {
    return isGraded(await hndlWSResp(reply)) ? 'accepted' : 'refused'
  } catch (error) {
    if (error instanceof RefusedReply) return 'refused'
    throw error
  }
}
