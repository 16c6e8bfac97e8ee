// The cells that the student lists of all kinds of work share.
import { DATE_TIME_FRMT_SQLITE } from '../../base/time/dateFormats'
import { customFormatDate, listDate, parseStoredDate } from '../../base/time/dates'
import type { Cell } from '../../ui/students/studentList'

export const NO_VALUE = '--'

/** Stands for the result of a student whose marks wait on the device. */
export const NOT_SENT_YET = 'Not sent yet'

/** Identifies a row: a student may have several entries, and the tables do not demand both ids. */
export const rowIdOf = ({ StudentID, ScheduleUserID }: Record<'StudentID' | 'ScheduleUserID', string | number | null>) =>
  `${StudentID} ${ScheduleUserID}`

export const dateCell = (stored: string | null): Cell => ({ text: listDate(stored) || NO_VALUE })

/** The day alone, as "8-Apr-2014". */
export const dayCell = (stored: string | null): Cell => ({
  text: customFormatDate(stored, DATE_TIME_FRMT_SQLITE, 'd-NNN-yyyy').trim() || NO_VALUE,
})

const results = new Map<string | null, Cell>([
  ['P', { text: 'PASS', tone: 'good' }],
  ['F', { text: 'FAIL', tone: 'bad' }],
  ['NA', { text: 'NA', tone: 'pending' }],
])

/** The result is unknown only while marks wait. Remarks or levels that wait do not change it. */
export const resultCell = (resultStat: string | null, { waits, doMarksWait }: Record<'waits' | 'doMarksWait', boolean>): Cell =>
  doMarksWait
    ? { text: NOT_SENT_YET, tone: 'pending' }
    : { ...(results.get(resultStat) ?? { text: '' }), note: waits ? NOT_SENT_YET : undefined }

/** Whether the work was handed in after the schedule's end. False if either date is missing. */
export const isLate = (submittedDate: string | null, endDate: string | null) =>
  Number(parseStoredDate(submittedDate)) > Number(parseStoredDate(endDate))
