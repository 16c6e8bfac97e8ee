// The level list, and the three scratch tables that hold an observation's rubrics while its page is open.
import { groupBy } from '../../../base/collections/groupBy'
import type { ChosenLevels, Rubric } from '../../../base/marks/rubrics'
import { insertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { ExecArrOfQrys, insertRecordsToTable, selectRecords } from '../../../database/access'
import type { LevelMarks } from './runningTotal'

export interface Category {
  id: string
  name: string
  /** Without the rubrics that have no options. */
  rubrics: readonly Rubric[]
}

const activityId = () => store.get('OfflineActivityId')
const valuesOf = (element: Element, ...names: string[]) => names.map(name => attributeOf(element, name))

export const deleteOAFromDB = () =>
  ExecArrOfQrys([
    sql`delete from OfflineActivityRubricOptionsSelectedStatus`,
    sql`delete from OfflineActivityRubricOptions`,
    sql`delete from OfflineActivityRubricCategory`,
  ])

export async function readLevelMarks(): Promise<LevelMarks> {
  const rows = await selectRecords<{ id: string; marks: string }>(sql`select rubricLevelId as id, rubricMarks as marks from RubricsLevelData`)
  return new Map(rows.map(({ id, marks }) => [id, marks]))
}

export const storeLevelMarks = (levels: readonly Element[]) =>
  insertRecordsToTable(
    'RubricsLevelData',
    ['rubricLevelId', 'rubricLevel', 'rubricMarks'],
    levels.map(level => [attributeOf(level, 'id'), attributeOf(level, 'Name'), attributeOf(level, 'Marks')]),
  )

/** Stores the reply to `OfflineActivityRubrics`. */
export function storeRubrics(content: Element, levelMarks: LevelMarks): Promise<void> {
  // Containers have the name of their children, and an empty one may hold a child without attributes.
  const rowsOf = (name: string, key: string) => elementsOf(content, name).filter(element => attributeOf(element, key) !== '')
  const marksOf = (element: Element, level: string) => levelMarks.get(attributeOf(element, level)) ?? '0'
  return ExecArrOfQrys([
    insertion(
      'OfflineActivityRubricCategory',
      ['OfflineActivityId', 'categoryId', 'categoryName', 'RubricId', 'RubricsName', 'scheduleid', 'scheduleuserid'],
      rowsOf('rubrics', 'categoryId').map(rubric => [
        ...valuesOf(rubric, 'OfflineActivityId', 'categoryId', 'categoryName', 'rubricsId', 'rubricsName'),
        '',
        store.get('ScheduleUserId'),
      ]),
    ),
    insertion(
      'OfflineActivityRubricOptions',
      ['OfflineActivityId', 'categoryId', 'RubricId', 'RubricsOptionID', 'RubricsOptionDescription', 'RubricsOptionName', 'Marks'],
      rowsOf('rubricsOptions', 'categoryId').map(option => [
        activityId(),
        ...valuesOf(option, 'categoryId', 'rubricsId', 'rubricsOptionId', 'RubricLevelDescription'),
        `Level(${attributeOf(option, 'rubricsOptionsName')})`,
        marksOf(option, 'rubricsOptionId'),
      ]),
    ),
    choiceInsertion(
      rowsOf('teacherEvaluatedRubrics', 'StudentID').map(choice => [
        ...valuesOf(choice, 'StudentID', 'categoryId', 'rubricID', 'rubricOption'),
        marksOf(choice, 'rubricOption'),
      ]),
    ),
  ])
}

const choiceInsertion = (rows: readonly string[][]) =>
  insertion(
    'OfflineActivityRubricOptionsSelectedStatus',
    ['OfflineActivityId', 'StudentID', 'categoryId', 'RubricId', 'RubricsOptionSelectedID', 'Marks'],
    rows.map(row => [activityId(), ...row]),
  )

const GRADES: Partial<Record<string, string>> = { 1: 'A+', 2: 'A', 3: 'B', 4: 'C', 5: 'D' }

const labelOf = (levelId: string) => (GRADES[levelId] ? `Level ${levelId} (${GRADES[levelId]})` : `Level ${levelId}`)

type OptionRow = Record<'categoryId' | 'rubricId' | 'rubricName' | 'id' | 'description', string>

export async function fetchOfflineActivityRubricsData(): Promise<Category[]> {
  const categories = await selectRecords<{ id: string; name: string }>(sql`
    select categoryId as id, categoryName as name from OfflineActivityRubricCategory
    where OfflineActivityId = ${activityId()} group by categoryId order by min(rowid)`)
  const options = await selectRecords<OptionRow>(sql`
    select categoryId, RubricId as rubricId, RubricsOptionID as id, RubricsOptionDescription as description,
      (select RubricsName from OfflineActivityRubricCategory c where c.RubricId = o.RubricId and c.categoryId = o.categoryId) as rubricName
    from OfflineActivityRubricOptions o where OfflineActivityId = ${activityId()} order by o.rowid`)
  return categories.map(({ id, name }) => ({
    id,
    name: ASCIIToString(name),
    rubrics: rubricsOf(options.filter(option => option.categoryId === id)),
  }))
}

const rubricsOf = (options: readonly OptionRow[]): Rubric[] =>
  [...groupBy(options, option => option.rubricId)].map(([id, own]) => ({
    id,
    name: ASCIIToString(own[0]?.rubricName ?? ''),
    levels: own.map(option => ({ id: option.id, name: labelOf(option.id), description: ASCIIToString(option.description) })),
  }))

/** Reads the stored choices, and returns a function that gives those of one student. */
export async function readChoices(): Promise<(studentId: string) => ChosenLevels> {
  const rows = await selectRecords<Record<'studentId' | 'rubricId' | 'levelId', string>>(sql`
    select StudentID as studentId, RubricId as rubricId, RubricsOptionSelectedID as levelId from OfflineActivityRubricOptionsSelectedStatus
    where OfflineActivityId = ${activityId()} order by ID`)
  return studentId => new Map(rows.filter(row => row.studentId === studentId).map(row => [row.rubricId, row.levelId]))
}

/** Replaces a student's stored choices. */
export function updateEvaluation(studentId: string, levels: ChosenLevels, categories: readonly Category[], levelMarks: LevelMarks) {
  const categoryOf = (rubricId: string) => categories.find(({ rubrics }) => rubrics.some(({ id }) => id === rubricId))?.id ?? ''
  return ExecArrOfQrys([
    sql`delete from OfflineActivityRubricOptionsSelectedStatus where OfflineActivityId = ${activityId()} and StudentID = ${studentId}`,
    choiceInsertion([...levels].map(([rubricId, id]) => [studentId, categoryOf(rubricId), rubricId, id, levelMarks.get(id) ?? '0'])),
  ])
}
