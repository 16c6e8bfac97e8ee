/*
 * Prepares one course for timing the download of student work. The schedules of both kinds are
 * fetched while the page gets ready, so a later call finds them in the database and its time
 * covers a short query and the download itself.
 */
import { waitingKinds } from '../../../src/base/marks/waiting'
import { name, sql } from '../../../src/base/sql/sql'
import { store } from '../../../src/base/store/store'
import { selectRecords } from '../../../src/database/access'
import { assignmentDownloadClick, labActivityDownloadClick } from '../../../src/flows/evaluation/workDownload'
import type { WorkKind } from '../../../src/flows/evaluation/workStudents'
import { fetchSchedules } from '../../../src/flows/reports/fetchSchedules'
import { page } from '../../../src/frame/lifecycle/page'

declare global {
  interface Window {
    /** Downloads the schedule of this kind with the most submissions, and returns their number. */
    downloadWork(kind: WorkKind): Promise<number>
  }
}

/** Science of VII-A in the large world. */
const course = { classSectionId: '17901', subjectId: '1704100' }
const downloads = { assignment: assignmentDownloadClick, labActivity: labActivityDownloadClick }

page('BenchmarkWork', {
  async ready() {
    store.set('ClassSectionId', course.classSectionId)
    store.set('subjectId', course.subjectId)
    for (const kind of ['assignment', 'labActivity'] as const) await fetchSchedules(course, { extent: 'all', kind })
    window.downloadWork = async kind => {
      const { schedules, id } = waitingKinds[kind]
      // Table and column names differ by kind, so they are inserted as names, not as values. The
      // cast makes the order numeric: as text, '9' would come before '10'.
      const [fullest] = await selectRecords<{ id: string; count: number }>(sql`
        select ${name(id)} as id, cast(SubmittedNoStuds as integer) as count from ${name(schedules)} order by count desc limit 1`)
      if (!fullest) throw new Error(`The large world has no schedule of the kind ${kind}.`)
      await downloads[kind](fullest.id)
      return fullest.count
    }
  },
})
