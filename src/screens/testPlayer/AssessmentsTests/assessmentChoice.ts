import { type Sql, sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { ASCIIToString } from '../../../base/text/text'
import { xml } from '../../../base/wire/xml'
import { selectRecords } from '../../../database/access'
import { requestLists } from '../../../flows/assessments/requestLists'
import type { PickerEntry } from '../../../ui/forms/topicPicker'

export const PLACEMENT = 'Placement test'
export const assessmentKinds = [PLACEMENT, 'Formative Assessments', 'Summative Assessments'] as const

export type AssessmentKind = (typeof assessmentKinds)[number]

/** What the pickers ask for, by id. */
export interface WantedChoice {
  yearId: string
  classId: string
  kind: string
  subjectId: string
}

export interface Options {
  entries: readonly PickerEntry[]
  /** Undefined when there are no entries. */
  selected: PickerEntry | undefined
}

/** What the pickers offer and show. */
export interface Choice {
  years: Options
  classes: Options
  kind: AssessmentKind
  /** Empty for placement tests, which belong to no subject. */
  subjects: Options
}

const noOptions: Options = { entries: [], selected: undefined }

export const emptyChoice: Choice = { years: noOptions, classes: noOptions, kind: PLACEMENT, subjects: noOptions }

export const storedChoice = (): WantedChoice => ({
  yearId: store.get('selectedAcademicYearId').trim(),
  classId: store.get('selectedClassId'),
  kind: store.get('selectedAssessmentText'),
  subjectId: store.get('selectedSubjectId'),
})

export const idsOf = ({ years, classes, kind, subjects }: Choice): WantedChoice => ({
  yearId: years.selected?.value ?? '',
  classId: classes.selected?.value ?? '',
  kind,
  subjectId: subjects.selected?.value ?? '0',
})

export function storeChoice(choice: Choice): void {
  const { yearId, classId, kind, subjectId } = idsOf(choice)
  store.set('selectedAcademicYearId', yearId)
  store.set('selectedClassId', classId)
  store.set('selectedAssessmentText', kind)
  store.set('selectedSubjectId', subjectId)
}

/** Whether the choice names all that a list request needs. */
export const isComplete = ({ classes, kind, subjects }: Choice) => !!classes.selected && (kind === PLACEMENT || !!subjects.selected)

/** Fills the pickers. One that does not offer the wanted entry shows its first. */
export async function resolveChoice(years: readonly PickerEntry[], wanted: WantedChoice): Promise<Choice> {
  const kind = assessmentKinds.find(each => each === wanted.kind) ?? PLACEMENT
  const classes = years.length ? options(await getAllClassNameFromDB(), wanted.classId) : noOptions
  const subjects = classes.selected && kind !== PLACEMENT ? await getAllSubjectsFromDB(classes.selected.value) : []
  return { years: options(years, wanted.yearId), classes, kind, subjects: options(subjects, wanted.subjectId) }
}

const options = (entries: readonly PickerEntry[], wantedId: string): Options => ({
  entries,
  selected: entries.find(({ value }) => value === wantedId) ?? entries[0],
})

export async function callGetAcademicYearsAPI(): Promise<PickerEntry[]> {
  const list = await requestLists('GetAcademicYears', xml`<GetAcademicYears><GetAcademicYears startDate="" endDate=""/></GetAcademicYears>`)
  return list('Years').map(year => pickerEntry(year('id'), `${year('name')} - ${Number.parseInt(year('name'), 10) + 1}`))
}

export const pickerEntry = (value: string, title: string): PickerEntry => ({ value, title, text: title })

const getAllClassNameFromDB = () =>
  selectEntries(sql`
    select distinct ClassId as value, ClassName as title from ClassSection
    where isUserTaged = 1 and ClassSectionID in (select ClassSectionID from Subject where classType = 'Primary' and isUserTaged = 1)`)

const getAllSubjectsFromDB = (classId: string) =>
  selectEntries(sql`select distinct subjectid as value, subjectname as title from Subject where ClassId = ${classId} and isUserTaged = 1`)

async function selectEntries(statement: Sql): Promise<PickerEntry[]> {
  const rows = await selectRecords<{ value: string; title: string | null }>(statement)
  return rows.map(({ value, title }) => pickerEntry(value, ASCIIToString(title)))
}
