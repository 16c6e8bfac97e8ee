import type { Row } from '../../base/schema/schema'
import { rowInsertion } from '../../base/sql/insertion'
import { sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { DATE_FRMT_SQLITE, DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { formatDate } from '../../base/time/dates'
import { AddOnlyTime } from '../../base/time/times'
import { ExecArrOfQrys, selectRecords, updateRecordToTable } from '../../database/access'
import { redirect } from '../../frame/navigation/navigation'

/** Progress is not kept by chapter; all of it is filed under this one. */
const CHAPTER_ID = 874

interface Host {
  /** When the hosting page was loaded. Every row carries this time, also after midnight. */
  loadedAt: number
  /** Whether the teacher has asked to leave. The dashboard then opens once everything is written. */
  isBackButtonClicked(): boolean
}

/** Returns `CommitToLocalDb`, which stores one element for the course in the key `courseID`. */
export function localCourseStore({ loadedAt, isBackButtonClicked }: Host) {
  const course = { UserID: store.get('UserID'), CourseID: store.get('courseID'), ChapterID: CHAPTER_ID }
  // Writes run one after the other: two at once would both add to the same old elapsed time.
  let lastWrite = Promise.resolve()

  async function write(ElementName: string, ElementValue: string): Promise<void> {
    const InsertedDate = formatDate(loadedAt, DATE_TIME_FRMT_SQLITE)
    await ExecArrOfQrys([rowInsertion('UserProgressData', { ...course, ElementName, ElementValue, InsertedDate })])
    if (ElementName === 'cmi.core.session_time') await addElapsedTime(ElementValue)
  }

  async function addElapsedTime(time: string): Promise<void> {
    const BrowsedDate = formatDate(loadedAt, DATE_FRMT_SQLITE)
    const [day] = await selectRecords<Row<'offlineCourseCompletion'>>(sql`
      select * from offlineCourseCompletion
      where UserID = ${course.UserID} and CourseID = ${course.CourseID} and ChapterID = ${CHAPTER_ID} and BrowsedDate = ${BrowsedDate}`)
    if (day)
      await updateRecordToTable('offlineCourseCompletion', sql`ElapsedTime = ${AddOnlyTime(time, day.ElapsedTime)}`, sql`Id = ${day.Id}`)
    else await ExecArrOfQrys([rowInsertion('offlineCourseCompletion', { ...course, ElapsedTime: time, BrowsedDate })])
  }

  return async function CommitToLocalDb(element: string, value: string): Promise<void> {
    const next = () => write(element, value)
    const thisWrite = lastWrite.then(next, next)
    lastWrite = thisWrite
    await thisWrite
    if (lastWrite === thisWrite && isBackButtonClicked()) await redirect('DashboardNew')
  }
}
