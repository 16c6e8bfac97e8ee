// The class section and subject selectors of the older pages. They list all that the teacher teaches now, downloaded or not, and
// store the subject's own id in `subjectId`, where the newer pages keep a plan's id.
import { type Sql, sql } from '../../base/sql/sql'
import { lendChosenCourse } from '../../base/store/chosenCourse'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { selectRecords } from '../../database/access'
import type { Named, SubjectChoice } from '../../ui/forms/subjectSelectors'
import type { SectionSubject } from './catalogueKinds'

/** Chooses the stored class section and subject, or the first ones, and stores the choice. */
export async function loadSubjectChoice(): Promise<SubjectChoice> {
  const sections = await selectNamed(sql`
    select ClassSectionID as id, ClassSectionName as name from ClassSection
    where UserID = ${store.get('UserID')} and isUserTaged = 1 order by name`)
  const section = storedOrFirst(sections, store.get('ClassSectionId'))
  return section ? pickSection(sections, section) : { sections, subjects: [] }
}

/** Keeps the stored subject if the section has it, and otherwise chooses its first. */
export async function pickSection(sections: readonly Named[], section: Named): Promise<SubjectChoice> {
  const subjects = await selectNamed(sql`
    select subjectid as id, subjectname as name from Subject
    where UserID = ${store.get('UserID')} and ClassSectionID = ${section.id} and isUserTaged = 1 order by name collate nocase`)
  store.set('ClassSectionId', section.id)
  store.set('ClassSectionName', section.name)
  const choice = { sections, section, subjects }
  const subject = storedOrFirst(subjects, store.get('subjectId'))
  return subject ? pickSubject(choice, subject) : choice
}

export function pickSubject(choice: SubjectChoice, subject: Named): SubjectChoice {
  store.set('subjectId', subject.id)
  store.set('SubjectName', subject.name)
  return { ...choice, subject }
}

/** Undefined for a teacher without sections, and for a section without subjects. */
export const chosenSubject = ({ section, subject }: SubjectChoice): SectionSubject | undefined =>
  section && subject && { classSectionId: section.id, subjectId: subject.id }

/** The choice as the selectors stored it, for the pages behind them. */
export const storedSubject = (): SectionSubject => ({ classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') })

/** Makes this the stored choice, names included. A name that the tables lack is stored as empty. */
export async function storeSubject({ classSectionId, subjectId }: SectionSubject): Promise<void> {
  const stored = storedSubject()
  if (stored.classSectionId === classSectionId && stored.subjectId === subjectId) return
  const ofSection = sql`UserID = ${store.get('UserID')} and ClassSectionID = ${classSectionId}`
  const [[section], [subject]] = await Promise.all([
    selectNamed(sql`select ClassSectionID as id, ClassSectionName as name from ClassSection where ${ofSection}`),
    selectNamed(sql`select subjectid as id, subjectname as name from Subject where ${ofSection} and subjectid = ${subjectId}`),
  ])
  lendChosenCourse()
  store.set('ClassSectionId', classSectionId)
  store.set('ClassSectionName', section?.name ?? '')
  store.set('subjectId', subjectId)
  store.set('SubjectName', subject?.name ?? '')
}

export const storedSubjectLine = () => ASCIIToString(`${store.get('ClassSectionName')} | ${store.get('SubjectName')}`)

export const storedOrFirst = (items: readonly Named[], storedId: string) => items.find(({ id }) => id === storedId) ?? items[0]

const selectNamed = async (query: Sql) => (await selectRecords<Named>(query)).map(({ id, name }) => ({ id, name: ASCIIToString(name) }))
