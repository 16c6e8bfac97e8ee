import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql'
import { store } from '../../../base/store'
import { ASCIIToString } from '../../../base/text'
import { selectRecords } from '../../../database/access'
import type { ClassSection, Subject } from '../../../flows/classes'
import type { Counts } from '../../../ui/tile'

export interface SubjectOnDevice extends Subject {
  colour: string
  counts: Counts
}

export interface Theme {
  /** As the database has it. */
  name: string
  /** The name in the language that the class learns besides; empty where it learns none. */
  languageName: string
  counts: Counts
}

/** What a class section learns: subjects, or themes that run through all subjects. */
export interface Teaching {
  /** Empty when the section has no subjects yet. */
  classType: string
  subjects: SubjectOnDevice[]
  themes: Theme[]
}

export async function teachingOf(section: ClassSection): Promise<Teaching> {
  const [subject] = await selectRecords<Row<'Subject'>>(sql`select * from Subject where ClassSectionID = ${section.id} limit 1`)
  const classType = subject?.classType ?? ''
  return classType === 'Pre-KG'
    ? { classType, subjects: [], themes: await populatedThemes(section) }
    : { classType, subjects: await populateSubjects(section), themes: [] }
}

/** Subjects whose content still waits for its download are left out. */
async function populateSubjects(section: ClassSection): Promise<SubjectOnDevice[]> {
  const userId = store.get('UserID')
  const rows = await selectRecords<Row<'Subject'>>(sql`
    select * from Subject
    where UserID = ${userId} and ClassSectionID = ${section.id} and isUserTaged = 1
      and planclasid in (select SubjectID from LicenseTracking where UserID = ${userId} and Downloaded = 1)
    order by orderId`)
  return rows.map(row => ({
    id: row.subjectid ?? '',
    name: ASCIIToString(row.subjectname),
    planId: row.planclasid ?? '',
    colour: row.subjectBGColor ?? '',
    counts: { chapters: row.ChapterCount ?? '', questions: row.QuestionCount ?? '', resources: row.ResourceCount ?? '' },
  }))
}

/** A theme counts what the subject with the most has for it. */
async function populatedThemes(section: ClassSection): Promise<Theme[]> {
  const userId = store.get('UserID')
  const subjects = sql`from Subject where UserID = ${userId} and ClassSectionID = ${section.id}`
  return selectRecords<{ name: string; languageName: string; questions: string; resources: string }>(sql`
    select ThemeName as name,
      iif(exists (select 1 ${subjects} and subjectname = 'Hindi'), coalesce(max(languageThemeName), ''), '') as languageName,
      cast(max(cast(QuestionCount as integer)) as text) as questions,
      cast(max(cast(ResourceCount as integer)) as text) as resources
    from Theme where UserID = ${userId} and PlanClassId in (select planclasid ${subjects})
    group by ThemeName order by ThemeName`).then(rows => rows.map(({ name, languageName, ...counts }) => ({ name, languageName, counts })))
}
