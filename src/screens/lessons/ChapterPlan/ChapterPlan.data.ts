/*
 * Reads the stored plan of the chapter selected in the store and turns it into display values. The
 * caller first asks whether the Hindi variant applies and passes the answer on, where it picks
 * both the table of the general information and the language of the tasks. Plain columns are
 * decoded to text, the others to markup, and the view has to render each accordingly.
 */
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString, restoreApostrophes } from '../../../base/text/text'
import { hasRows, selectRecords } from '../../../database/access'
import { unescapeLesson } from '../../../ui/markup/escapedMarkup'

export interface ChapterPlan {
  className: string
  subject: string
  chapter: string
  /** These three are markup. */
  concepts: string
  objectives: string
  outcomes: string
  tasks: readonly Task[]
}

export interface Task {
  /** A number, or a title in the higher secondary classes. */
  day: string
  periods: string
  /** These two are markup. */
  description: string
  resources: string
  /** Names and addresses, as plain text. */
  homework: readonly string[]
}

const ENGLISH_HINDI = sql`languageCode = 'en-hi'`

/**
 * A function and not a constant, so that each query reads the user and chapter selected at that
 * moment. A fragment built when the module loads would keep the old values.
 */
const ofChapter = () => sql`UserId = ${store.get('UserID')} and TopicId = ${store.get('ChapterDropDown')}`

/** Whether the class section has a Hindi subject and the chapter an English-Hindi plan. */
export const functionToCheckHindiSupport = () =>
  hasRows(sql`
    LanguageSupportChapterPlanGeneralInfo where ${ofChapter()} and ${ENGLISH_HINDI} and exists (
      select 1 from Subject
      where UserID = ${store.get('UserID')} and ClassSectionID = ${store.get('ClassSectionIdDropDown')} and subjectname like '%hindi%')`)

/**
 * The row with the highest Id wins when a chapter has several. Without any row the result is
 * undefined and the tasks are not even queried.
 */
export async function functionToChapterPlan(isEnglishHindi: boolean): Promise<ChapterPlan | undefined> {
  const source = isEnglishHindi
    ? sql`LanguageSupportChapterPlanGeneralInfo where ${ofChapter()} and ${ENGLISH_HINDI}`
    : sql`ChapterPlanGeneralInfo where ${ofChapter()}`
  const [row] = await selectRecords<Row<'ChapterPlanGeneralInfo'>>(sql`
    select Class, SubjectName, Topics, Concepts, GeneralObjectives, LearningOutComes from ${source} order by Id desc limit 1`)
  if (!row) return undefined
  // The outcomes are trimmed before their breaks are inserted, so the first bullet gets no break
  // above it: ' • A • B' becomes '• A<br> • B'.
  return {
    className: ASCIIToString(row.Class),
    subject: ASCIIToString(row.SubjectName),
    chapter: ASCIIToString(row.Topics),
    concepts: markupOf(row.Concepts).trim(),
    objectives: markupOf(row.GeneralObjectives).trim(),
    outcomes: markupOf(row.LearningOutComes).trim().replaceAll(' •', '<br> •'),
    tasks: await functionToLoadTaskDetails(isEnglishHindi),
  }
}

const markupOf = (stored: string | null) => unescapeLesson(restoreApostrophes(stored))

/** Returns the tasks in stored order, identical ones once. */
async function functionToLoadTaskDetails(isEnglishHindi: boolean): Promise<Task[]> {
  const columns = sql`TopicName, Day, Description, ResourcesRequired, HomeWork, PeriodName`
  // Selecting and grouping by the same six columns merges rows that agree in all of them, and
  // min(Id) puts the result where its first copy stood: A, B, A gives A, B. An English-Hindi plan
  // takes only 'en-hi' tasks, any other plan takes tasks in every language.
  const rows = await selectRecords<Row<'TaskDetails'>>(sql`
    select ${columns} from TaskDetails where ${ofChapter()} and ${isEnglishHindi ? ENGLISH_HINDI : sql`true`}
    group by ${columns} order by min(Id)`)
  return rows.map(row => ({
    day: ASCIIToString(row.Day),
    periods: ASCIIToString(row.PeriodName),
    description: markupOf(row.Description).replaceAll('>\u00a0<', '><'),
    resources: markupOf(row.ResourcesRequired).trim(),
    homework: readHomework(ASCIIToString(row.HomeWork)),
  }))
}

/** Anything but a JSON array counts as no homework. */
function readHomework(json: string): string[] {
  try {
    const entries: unknown = JSON.parse(json)
    if (!Array.isArray(entries)) return []
    // The name comes before the address, and null entries or empty values drop out:
    // [{"HomeworkName":"Read","Url":""}, null] gives ['Read'].
    return entries.flatMap(entry => [entry?.HomeworkName, entry?.Url].filter(Boolean).map(String))
  } catch {
    return []
  }
}
