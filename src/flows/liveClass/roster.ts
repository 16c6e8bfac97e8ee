// The students of the shown period's section.
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { selectRecords, updateRecordToTable } from '../../database/access'
import { isRequestFailure } from '../../webservice/zip'
import { replaceSectionStudents, requestSectionStudents } from '../students/sectionStudents'

export interface ClassStudent {
  id: string
  name: string
  /** "notConnected": online, but without the lesson. */
  state: 'connected' | 'notConnected' | 'absent'
}

const inSection = () => sql`StudClassSecId = ${store.get('ClassSectionId')}`

/** Fetches and stores the section's students. After a failure the stored ones serve. */
export async function getUserDetails(): Promise<void> {
  const sectionId = store.get('ClassSectionId')
  try {
    const students = await requestSectionStudents(sectionId, store.get('subjectId'))
    if (students.length) await replaceSectionStudents(students, sectionId)
  } catch (error) {
    if (!isRequestFailure(error)) throw error
  }
}

/** Forgets who was online and who had the lesson in an earlier class. */
export const scheduleLaunchedStatusOfStudsInit = () =>
  updateRecordToTable('ClassSecStudents', sql`active = '0', ScheduleLaunchStatus = '0'`, inSection())

export const selectClassStudents = () =>
  selectRecords<ClassStudent>(sql`
    select StudId as id, StudName as name,
      case when coalesce(active, '') in ('', '0') then 'absent'
        when active = '1' and ScheduleLaunchStatus = '1' then 'connected' else 'notConnected' end as state
    from ClassSecStudents where ${inSection()} order by rowid`)

export const getStudentIds = async () => (await selectClassStudents()).map(({ id }) => id)
