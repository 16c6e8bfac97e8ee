// The tests of a period, stored so that they can be launched as quizzes.
import { rowsInsertion } from '../../../base/sql/insertion'
import { name, type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { CustomMessage } from '../../../plugin/toast'
import { deleteFilesOf, writeRowsAndDeleteFiles } from '../../../webservice/replyFiles'
import { choiceColumns, packageFolder, questionColumns } from '../../tests/packageReader'
import { downloadAllTestDetails } from '../inClassTestPackages'
import type { PeriodResource } from '../periodResource'

/** Where a test stands in the timetable. */
export interface QuizPlace {
  scheduleDetailId: string
  resourceId: string
  stageCode: string
}

const PACKAGE_TABLES = ['inClassTests_metadata', 'inClassQuestions', 'inClassQuestionChoices'] as const
const FLAGS = {
  ResponseFolderPath: 'displayresponse',
  AnsAllQuests: 'isanswerallquestion',
  DispScore: 'showscore',
  AllowSkipping: 'allowquestionskip',
}

export const placeOf = ({ id, stageCode }: PeriodResource): QuizPlace => ({
  scheduleDetailId: store.get('scheduleDetailId'),
  resourceId: id,
  stageCode,
})

const isAt = ({ scheduleDetailId, resourceId, stageCode }: QuizPlace) =>
  sql`resId = ${resourceId} and inclassScheduleDetailId = ${scheduleDetailId} and code = ${stageCode}`

let lastWork: Promise<unknown> = Promise.resolve()

/**
 * Runs work on the stored tests once all earlier work on them has ended. So a launch keeps its test, although a corrected period may
 * arrive meanwhile.
 */
export function withStoredTests<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = lastWork.then(work)
  lastWork = result.catch(() => {})
  return result
}

/**
 * Fetches and stores the packages of the shown period's tests. A test that fails does not stop the others, and one that the class has
 * taken keeps the questions that were answered. Work that has the stored tests already passes its own `store`.
 */
export async function storeTestPackages(tests: readonly PeriodResource[], store = withStoredTests<void>): Promise<void> {
  // Read first, because another period may be shown by the time of a reply.
  const placed = await Promise.all(
    tests.map(async test => ({ ...test, place: placeOf(test), stored: await readStoredTest(placeOf(test)) })),
  )
  await downloadAllTestDetails(
    placed.filter(({ stored }) => !stored?.scheduleId),
    ({ place }, content) => store(() => parseTestDigiAsset(place, content)).finally(() => void deleteFilesOf(content)),
  )
}

/** Returns what a launch needs of a stored test. `scheduleId` is empty before the first launch. */
export async function readStoredTest(place: QuizPlace) {
  const [test] = await selectRecords<{ assetId: string; topicId: string; scheduleId: string }>(sql`
    select cast(assetId as text) as assetId, cast(TopicId as text) as topicId, cast(ifnull(ScheduleID, '') as text) as scheduleId
    from inClassTests_metadata where ${isAt(place)} order by Id limit 1`)
  return test
}

/** The statements that tie a stored test to the schedule of its launch. */
export const UpdateinClassQuizData = (place: QuizPlace, scheduleId: string) =>
  PACKAGE_TABLES.map(table => sql`update ${name(table)} set ScheduleID = ${scheduleId} where ${isAt(place)}`)

/** Selects `resId` and `code` of a period's tests that the class has taken, or has not. */
const testsOf = (periodId: string, isTaken: Sql) =>
  sql`select resId, code from inClassTests_metadata where inclassScheduleDetailId = ${periodId} and ifnull(ScheduleID, '') ${isTaken}`

export const takenTestsOf = (periodId: string) => testsOf(periodId, sql`<> ''`)

/** The statements that delete a period's tests which no class has taken, so that they are fetched again. */
export function unusedTestDeletions(periodId: string) {
  const unused = testsOf(periodId, sql`= ''`)
  return PACKAGE_TABLES.toReversed().map(
    table => sql`delete from ${name(table)} where inclassScheduleDetailId = ${periodId} and (resId, code) in (${unused})`,
  )
}

/** The statements that delete the stored tests and the live answers of all other periods. The quizzes' reports stay. */
export function quizDeletionsExcept(periodIds: readonly string[]) {
  const ofOthers = sql`inclassScheduleDetailId not in (${periodIds})`
  const schedules = sql`select cast(ScheduleID as text) from inClassTests_metadata where ${ofOthers}`
  return [
    sql`delete from inClassAssessmentTrack where ScheduleID in (${schedules})`,
    sql`delete from StudentAttendance where ScheduleId in (${schedules})`,
    ...PACKAGE_TABLES.map(table => sql`delete from ${name(table)} where ${ofOthers}`),
  ]
}

/** Replaces the stored package in one transaction. An incomplete package changes nothing. */
async function parseTestDigiAsset(place: QuizPlace, content: Element): Promise<void> {
  const tests = elementsOf(content, 'testMeta')
  const questions = elementsOf(content, 'Question')
  const choices = elementsOf(content, 'QuestionChoice')
  if (!tests.length || !questions.length || !tests.every(hasFlags)) return
  if (!choices.length) return CustomMessage('Please download later')

  // The class may have taken the stored test during the download.
  if ((await readStoredTest(place))?.scheduleId) return

  const folder = packageFolder(content)
  const scope = { ViewType: 'Preview', resId: place.resourceId, inclassScheduleDetailId: place.scheduleDetailId, code: place.stageCode }
  const scoped = <Columns>(rows: readonly Columns[]) => rows.map(row => ({ ...row, ...scope }))
  await writeRowsAndDeleteFiles([
    ...PACKAGE_TABLES.map(table => sql`delete from ${name(table)} where ${isAt(place)}`),
    ...rowsInsertion('inClassTests_metadata', scoped(tests.map(testRow))),
    ...rowsInsertion('inClassQuestions', scoped(questions.map(question => questionRow(question, folder)))),
    ...rowsInsertion('inClassQuestionChoices', scoped(choices.map(choice => choiceRow(choice, folder)))),
  ])
}

/** An empty flag counts as "no"; a package without one is incomplete. */
function hasFlags(test: Element): boolean {
  const names = test.getAttributeNames().map(name => name.toLowerCase())
  return Object.values(FLAGS).every(flag => names.includes(flag))
}

function testRow(test: Element) {
  const columns = <Value>(attributes: Record<string, string>, convert: (text: string) => Value) =>
    Object.fromEntries(Object.entries(attributes).map(([column, attribute]) => [column, convert(attributeOf(test, attribute))]))
  return { ...FIXED_COLUMNS, ...columns(COPIED_COLUMNS, String), ...columns(FLAGS, text => Number(text.toLowerCase() === 'true')) }
}

const FIXED_COLUMNS = {
  ...{ TestID: '', TestName: '', TestDescription: '', UserID: '', is_submitted: '', Downloaded: '', ShowReview: '', ShowReport: '' },
  ...{ ScheduledUserId: 0, assetpath: 0, TRead: 0, TTDRetrieveDate: 0, SyncToCalendar: 0, EnforceTimingTestlevel: 0, NoOfAttempts: 1 },
}

/** The attribute that each column takes as it is. */
const COPIED_COLUMNS = {
  assetId: 'assetid',
  SubjectId: 'subjectid',
  TopicId: 'topicid',
  start_date: 'startdate',
  end_date: 'enddate',
  Duration: 'starttime',
  SpentTime: 'endtime',
  assettypeid: 'assettypeid',
  assettypename: 'assettypename',
  assetsubtypeid: 'assetsubtypeid',
  AssetSubTypeName: 'AssetSubTypeName',
  scheduledetailid: 'scheduledetailid',
  folderpath: 'folderpath',
  planclasid: 'planclasid',
  subthemeid: 'subthemeid',
  classid: 'classid',
}

function questionRow(question: Element, folder: string) {
  const { Hints, ProcessingLevel, dragDropOptionText, ...columns } = questionColumns(question, folder)
  return { ...columns, AssetID: attributeOf(question, 'AssetID'), ScheduleID: 0 }
}

function choiceRow(choice: Element, folder: string) {
  const { QuestionID, ChoiceText, ChoiceOrder, Marks, NegativeMarks } = choiceColumns(choice, folder)
  return { QuestionID, ChoiceText, ChoiceOrder, Marks, NegativeMarks, ChoiceIdent: '', ScheduleID: 0 }
}
