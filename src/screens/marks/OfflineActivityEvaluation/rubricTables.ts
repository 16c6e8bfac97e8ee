// The level list, and the three scratch tables that hold an observation's rubrics while its page is open.
import { groupBy } from '../../../base/collections/groupBy'
import type { ChosenLevels, Rubric } from '../../../base/marks/rubrics'
import { insertion, rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString, StringToASCII } from '../../../base/text/text'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { ExecArrOfQrys, selectRecords } from '../../../database/access'
import type { LevelMarks } from './runningTotal'

export interface Category {
  id: string
  name: string
  /** Without the rubrics that have no options. */
  rubrics: readonly Rubric[]
}

/**
 * Read from the store at each call, so that rows are written and read for the observation that is
 * open at that moment.
 */
const activityId = () => store.get('OfflineActivityId')

/**
 * `storeRubrics` appends a `where` clause to this statement to spare other students, so it must
 * stay a delete without a condition of its own.
 */
const emptyChoices = sql`delete from OfflineActivityRubricOptionsSelectedStatus`
const emptyRubrics = [sql`delete from OfflineActivityRubricOptions`, sql`delete from OfflineActivityRubricCategory`]

/** Empties the scratch tables of the rubrics. The observation and its marks stay. */
export const deleteOAFromDB = () => ExecArrOfQrys([emptyChoices, ...emptyRubrics])

/**
 * The marks stay text, as they are stored. If an id occurs in several rows, the last row read
 * wins, because a later entry replaces an earlier one in the map.
 */
export async function readLevelMarks(): Promise<LevelMarks> {
  const rows = await selectRecords<{ id: string; marks: string }>(
    sql`select rubricLevelId as id, rubricMarks as marks from RubricsLevelData`,
  )
  return new Map(rows.map(({ id, marks }) => [id, marks]))
}

/**
 * Run this before `readLevelMarks` when a new list has come: `storeRubrics` copies marks out of
 * the map that is read there, so the other order would give its rows the marks of the previous
 * list.
 */
export const storeLevelMarks = (levels: readonly Element[]) =>
  ExecArrOfQrys([
    sql`delete from RubricsLevelData`,
    insertion(
      'RubricsLevelData',
      ['rubricLevelId', 'rubricLevel', 'rubricMarks'],
      levels.map(level => [attributeOf(level, 'id'), attributeOf(level, 'Name'), attributeOf(level, 'Marks')]),
    ),
  ])

/**
 * Stores the reply to `OfflineActivityRubrics` in place of an earlier one. With `studentId`, the choices for other students stay as they
 * were, because the scores that the page has for them count those.
 */
export function storeRubrics(content: Element, levelMarks: LevelMarks, studentId?: string): Promise<void> {
  // Containers have the name of their children, and an empty one may hold a child without attributes.
  const rowsOf = (name: string, key: string) => elementsOf(content, name).filter(element => attributeOf(element, key) !== '')
  // The ids of options and choices are looked up as level ids: an option with
  // `rubricsOptionId="3"` gets the marks of level 3. A level that is not in the list counts '0'.
  const marksOf = (element: Element, level: string) => levelMarks.get(attributeOf(element, level)) ?? '0'
  // One row per rubric, with the category repeated in each: a category of three rubrics fills
  // three rows, which `fetchOfflineActivityRubricsData` groups again. Names are encoded here and
  // decoded there, so both sides must change together.
  const rubrics = rowsOf('rubrics', 'categoryId').map(rubric => ({
    OfflineActivityId: attributeOf(rubric, 'OfflineActivityId'),
    categoryId: attributeOf(rubric, 'categoryId'),
    categoryName: StringToASCII(attributeOf(rubric, 'categoryName')),
    RubricId: attributeOf(rubric, 'rubricsId'),
    RubricsName: StringToASCII(attributeOf(rubric, 'rubricsName')),
    scheduleid: '',
    scheduleuserid: store.get('ScheduleUserId'),
  }))
  // Nothing here reads `RubricsOptionName` back. The labels on the page come from `labelOf`, which
  // builds them from the option's id.
  const options = rowsOf('rubricsOptions', 'categoryId').map(option => ({
    OfflineActivityId: activityId(),
    categoryId: attributeOf(option, 'categoryId'),
    RubricId: attributeOf(option, 'rubricsId'),
    RubricsOptionID: attributeOf(option, 'rubricsOptionId'),
    RubricsOptionName: `Level(${attributeOf(option, 'rubricsOptionsName')})`,
    RubricsOptionDescription: StringToASCII(attributeOf(option, 'RubricLevelDescription')),
    RubricsOptionLevelID: '',
    RubricsOptionLevelName: '',
    Marks: marksOf(option, 'rubricsOptionId'),
  }))
  const sentChoices = rowsOf('teacherEvaluatedRubrics', 'StudentID')
  // Without a `studentId` the choices of all students pass, which fits the delete below that then
  // empties the whole table.
  const ownChoices = sentChoices.filter(choice => !studentId || attributeOf(choice, 'StudentID') === studentId)
  const choices = ownChoices.map(choice => ({
    OfflineActivityId: activityId(),
    categoryId: attributeOf(choice, 'categoryId'),
    RubricId: attributeOf(choice, 'rubricID'),
    RubricsOptionSelectedID: attributeOf(choice, 'rubricOption'),
    StudentID: attributeOf(choice, 'StudentID'),
    Marks: marksOf(choice, 'rubricOption'),
  }))
  // The deletes must come before the insertions, or they would remove the new rows. Rubrics and
  // options are replaced in full even for a single student; only the choices are narrowed.
  return ExecArrOfQrys([
    studentId ? sql`${emptyChoices} where StudentID = ${studentId}` : emptyChoices,
    ...emptyRubrics,
    ...rowsInsertion('OfflineActivityRubricCategory', rubrics),
    ...rowsInsertion('OfflineActivityRubricOptions', options),
    ...rowsInsertion('OfflineActivityRubricOptionsSelectedStatus', choices),
  ])
}

const GRADES: Partial<Record<string, string>> = { 1: 'A+', 2: 'A', 3: 'B', 4: 'C', 5: 'D' }

/**
 * Id '2' becomes 'Level 2 (A)'. An id without a grade, such as '6', becomes just 'Level 6'.
 */
const labelOf = (levelId: string) => (GRADES[levelId] ? `Level ${levelId} (${GRADES[levelId]})` : `Level ${levelId}`)

type OptionRow = Record<'categoryId' | 'rubricId' | 'rubricName' | 'id' | 'description', string>

/** Reads the rubrics from the scratch tables, without a request. */
export async function fetchOfflineActivityRubricsData(): Promise<Category[]> {
  // Grouping folds the rows of a category into one, and the smallest `rowid` keeps the categories
  // in the order in which they were first stored.
  const categories = await selectRecords<{ id: string; name: string }>(sql`
    select categoryId as id, categoryName as name from OfflineActivityRubricCategory
    where OfflineActivityId = ${activityId()} group by categoryId order by min(rowid)`)
  // The name is matched by rubric and category together, so a rubric id that occurs in two
  // categories gets the right name in each. Without a match it is null, which `rubricsOf` turns
  // into an empty name.
  const options = await selectRecords<OptionRow>(sql`
    select categoryId, RubricId as rubricId, RubricsOptionID as id, RubricsOptionDescription as description,
      (select RubricsName from OfflineActivityRubricCategory c where c.RubricId = o.RubricId and c.categoryId = o.categoryId) as rubricName
    from OfflineActivityRubricOptions o where OfflineActivityId = ${activityId()} order by o.rowid`)
  // Rubrics are built from option rows alone, which is why one without options drops out. A
  // category whose rubrics all drop out is still returned, with an empty list.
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
  // The order matters: if a student has two rows for the same rubric, the one with the higher `ID`
  // comes later and wins in the map below.
  const rows = await selectRecords<Record<'studentId' | 'rubricId' | 'levelId', string>>(sql`
    select StudentID as studentId, RubricId as rubricId, RubricsOptionSelectedID as levelId from OfflineActivityRubricOptionsSelectedStatus
    where OfflineActivityId = ${activityId()} order by ID`)
  // The rows were read once, so the function does not see later changes to the table; call
  // `readChoices` again after a save. A student without choices gets an empty map.
  return studentId => new Map(rows.filter(row => row.studentId === studentId).map(row => [row.rubricId, row.levelId]))
}

/** Replaces a student's stored choices. */
export function updateEvaluation(studentId: string, levels: ChosenLevels, categories: readonly Category[], levelMarks: LevelMarks) {
  // `ChosenLevels` pairs only rubric and level, so the category has to be looked up. The first
  // category with the rubric is taken, and an unknown rubric gets an empty category id.
  const categoryOf = (rubricId: string) => categories.find(({ rubrics }) => rubrics.some(({ id }) => id === rubricId))?.id ?? ''
  const choices = [...levels].map(([rubricId, levelId]) => ({
    OfflineActivityId: activityId(),
    categoryId: categoryOf(rubricId),
    RubricId: rubricId,
    RubricsOptionSelectedID: levelId,
    StudentID: studentId,
    Marks: levelMarks.get(levelId) ?? '0',
  }))
  // The student's old rows go first, so a rubric that is no longer in `levels` loses its choice,
  // and an empty map clears them all.
  return ExecArrOfQrys([
    sql`delete from OfflineActivityRubricOptionsSelectedStatus where OfflineActivityId = ${activityId()} and StudentID = ${studentId}`,
    ...rowsInsertion('OfflineActivityRubricOptionsSelectedStatus', choices),
  ])
}
