import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ASCIIToString } from '../../base/text/text'
import { hasRows, selectRecords } from '../../database/access'

/** Returns the teacher's name and the distinct subject names across all classes. */
export async function populateTeacherDetails(): Promise<{ name: string; subjects: string[] }> {
  const rows = await selectRecords<{ subjectname: string | null }>(sql`
    select distinct subjectname from Subject where UserID = ${store.get('UserID')} and isUserTaged = 1 order by subjectname`)
  return { name: store.get('UserFullName'), subjects: rows.map(({ subjectname }) => ASCIIToString(subjectname)) }
}

/** Whether the teacher has a class section, which reports need. Not used by the app. */
export const checkStudDataAvailForReports = () => hasRows(sql`ClassSection where UserID = ${store.get('UserID')}`)
