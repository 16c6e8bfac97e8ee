// The tables hold the timetable of one month: the one that was downloaded last.
import { ShownFailure } from '../../base/failure'
import { outdatePeriods } from '../../base/liveClass/downloadedPeriods'
import { rowsInsertion } from '../../base/sql/insertion'
import { name, type Sql, sql } from '../../base/sql/sql'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { formatDate } from '../../base/time/dates'
import { schoolClock, schoolInstant } from '../../base/time/schoolTime'
import { convertTo24Hour } from '../../base/time/times'
import type { Reply } from '../../base/wire/reply'
import { attributeOf, elementsOf, xml } from '../../base/wire/xml'
import { ExecArrOfQrys, hasRows } from '../../database/access'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import { parseXmlAndDownloadZip } from '../classes/dashboardReply'

const TABLES = ['TimeTableTemplate', 'TimeTableSchedules', 'TimeTableSlotType'] as const

const monthKey = (instant: number) => `${store.get('UserID')} ${formatDate(instant, 'yyyy/MM')}`

/** Whether the last download was that of the month in which the instant lies. */
export const holdsMonthOf = (instant: number) => store.get('timetableMonth') === monthKey(instant)

/** Whether the tables lack the month of the instant, its weekly plan or its periods. */
export async function isMonthMissing(instant: number): Promise<boolean> {
  const mine = sql`where UserID = ${store.get('UserID')}`
  const withPeriods = sql`TimeTableTemplate ${mine} and exists (select 1 from TimeTableSchedules ${mine})`
  return !holdsMonthOf(instant) || !(await hasRows(withPeriods))
}

export async function downloadMissingMonth(instant: number): Promise<void> {
  if (await isMonthMissing(instant)) await downloadMonth(instant)
}

/** Replaces the stored timetable with the month of the instant. A failure is toasted and leaves the tables as they are. */
export async function downloadMonth(instant: number): Promise<void> {
  if (!(await networkCheck())) return CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
  const reply = await downloadTimeTableTemplateData(instant)
  if (reply.exception) return CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
  const content = await parseXmlAndDownloadZip(reply)
  if (!content) return
  try {
    await readTimeTableData(content)
    store.set('timetableMonth', monthKey(instant))
  } catch (error) {
    if (!(error instanceof ShownFailure)) throw error
  }
}

/** The window ends at the midnight with which the last day begins. The platform includes that day all the same. */
function downloadTimeTableTemplateData(instant: number): Promise<Reply> {
  const { year, month } = schoolClock(instant)
  const midnight = (month: number, day: number) => formatDate(schoolInstant({ year, month, day }), 'M/d/yyyy hh:mm a')
  return sendGeneralWebServiceRequest(
    xml`<GetTimeTables><GetTimeTable TeacherId="${store.get('UserID')}" StartDate="${midnight(month, 1)}" EndDate="${midnight(month + 1, 0)}"/></GetTimeTables>`,
  )
}

/**
 * Reads the whole reply, then replaces the teacher's rows of all three tables in one transaction. The lessons of the periods may have
 * changed too.
 */
function readTimeTableData(content: Element): Promise<void> {
  const UserID = store.get('UserID')
  const rows = <Row>(elementName: string, rowOf: (read: Read) => Row) =>
    elementsOf(content, elementName).map(element => ({ UserID, ...rowOf(attribute => attributeOf(element, attribute)) }))
  return ExecArrOfQrys([
    ...TABLES.map((table): Sql => sql`delete from ${name(table)} where UserID = ${UserID}`),
    ...rowsInsertion('TimeTableTemplate', rows('period', templateRow)),
    ...rowsInsertion('TimeTableSchedules', rows('schedule', scheduleRow)),
    ...rowsInsertion(
      'TimeTableSlotType',
      rows('Slot', slotRow).filter(({ StartTime, Endtime }) => StartTime && Endtime),
    ),
    outdatePeriods,
  ])
}

type Read = (attribute: string) => string

const templateRow = (read: Read) => ({
  PeriodId: read('PeriodId'),
  WorkingDayOfTheWeek: read('WorkingDayofWeek'),
  planclassid: read('PlanClassId'),
  subjectName: read('SubjectName'),
  classSectionName: read('Class') + read('SectionName'),
  SectionId: read('SectionId'),
  fromTime: read('from'),
  toTime: read('to'),
})

const scheduleRow = (read: Read) => ({
  ScheduleDetailId: read('ScheduleDetailID'),
  LessonPlanAssetId: read('LessonPlanAssetID'),
  LessonPlanName: read('LessonPlanName'),
  ChapterId: read('ChapterID'),
  ChapterName: read('ChapterName'),
  StartDate: read('StartDate'),
  EndDate: read('EndDate'),
  StartTime: read('StartTime'),
  EndTime: read('EndTime'),
  PlanClassId: read('PlanClassId'),
  ClassSecId: read('ClassSecId'),
  ClassSecName: read('ClassSecName'),
  SubjectId: read('SubjectId'),
  SubjectName: read('SubjectName'),
  Status: read('Status'),
  ScheduleUserID: read('ScheduleUserID'),
  IsMarked: read('IsMarked'),
  ResourceDownloaded: '0',
})

const slotRow = (read: Read) => ({
  Periodid: read('periodid'),
  StartTime: slotTime(read('from')),
  Endtime: slotTime(read('to')),
  Type: read('Type'),
  CustomID: read('CustomID'),
})

/** Returns "" for a text that is no time. */
function slotTime(text: string): string {
  try {
    return convertTo24Hour(text.trim().toUpperCase())
  } catch (error) {
    console.warn('A slot of the timetable is left out:', error)
    return ''
  }
}
