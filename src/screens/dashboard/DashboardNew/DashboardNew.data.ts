import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { type ClassSection, populateClassSecDrp, type Subject } from '../../../flows/classes/classes'
import type { Counts } from '../../../ui/lists/tile'

export interface SubjectOnDevice extends Subject {
  colour: string
  counts: Counts
}

export interface Theme {
  /** Still encoded, as stored in the database. */
  name: string
  /** The name in the class's second language; empty if it has none. */
  languageName: string
  counts: Counts
}

/** A class section's content: either subjects, or themes that span all subjects. */
export interface Teaching {
  /** Empty when the section has no subjects yet. */
  classType: string
  subjects: SubjectOnDevice[]
  themes: Theme[]
}

/** The teacher's class sections, with the content of the selected one. */
export interface Classes extends Teaching {
  classes: ClassSection[]
  selected: ClassSection | undefined
  isSetUpPending: boolean
}

export async function readClasses(): Promise<Classes> {
  const { items: classes, selected, isSetUpPending } = await populateClassSecDrp()
  const teaching = selected ? await teachingOf(selected) : { classType: '', subjects: [], themes: [] }
  return { classes, selected, isSetUpPending, ...teaching }
}

export async function teachingOf(section: ClassSection): Promise<Teaching> {
  const userId = store.get('UserID')
  const rows = await selectRecords<SubjectRow>(sql`
    select *, planclasid in (select SubjectID from LicenseTracking where UserID = ${userId} and Downloaded = 1) as isOnDevice
    from Subject where UserID = ${userId} and ClassSectionID = ${section.id} order by orderId`)
  const classType = rows[0]?.classType ?? ''
  return classType === 'Pre-KG'
    ? { classType, subjects: [], themes: await populatedThemes(rows) }
    : { classType, subjects: populateSubjects(rows), themes: [] }
}

type SubjectRow = Row<'Subject'> & { isOnDevice: number }

/** Keeps the subjects that the teacher still teaches and whose content is downloaded. */
const populateSubjects = (rows: readonly SubjectRow[]): SubjectOnDevice[] =>
  rows
    .filter(row => row.isUserTaged && row.isOnDevice)
    .map(row => ({
      id: row.subjectid ?? '',
      name: ASCIIToString(row.subjectname),
      planId: row.planclasid ?? '',
      colour: row.subjectBGColor ?? '',
      counts: { chapters: row.ChapterCount ?? '', questions: row.QuestionCount ?? '', resources: row.ResourceCount ?? '' },
    }))

/** Returns the themes. Each count is the maximum over the subjects. */
async function populatedThemes(subjects: readonly SubjectRow[]): Promise<Theme[]> {
  const learnsHindi = subjects.some(({ subjectname }) => subjectname === 'Hindi')
  const themes = await selectRecords<{ name: string; languageName: string | null; questions: string; resources: string }>(sql`
    select ThemeName as name, max(languageThemeName) as languageName,
      cast(max(cast(QuestionCount as integer)) as text) as questions, cast(max(cast(ResourceCount as integer)) as text) as resources
    from Theme where UserID = ${store.get('UserID')} and PlanClassId in (${subjects.map(({ planclasid }) => planclasid)})
    group by ThemeName order by ThemeName`)
  return themes.map(({ name, languageName, ...counts }) => ({ name, languageName: (learnsHindi && languageName) || '', counts }))
}
