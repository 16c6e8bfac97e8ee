/*
 * Asks the school's web service for the meetings of one day and turns its loosely typed answer
 * into the `Meeting` objects that the page shows. `fetchMeetings` builds the request, reads the
 * server's clock once and passes each entry through `meetingFrom`, which leaves plans to
 * `planFrom` and times to `clockTime`. Raw values go through `listOf` and `text`, so an absent
 * field becomes an empty list or string instead of an error. `setVirtualClassRoomAsComplete`
 * reports back and takes its meeting from the store, so the caller must set `meetingId` first.
 */
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { ASCIIToString } from '../../../base/text/text'
import { DATE_MM_DD_YYYY, DATE_TIME_FRMT_WEBSRVC } from '../../../base/time/dateFormats'
import { formatDate, parseDate } from '../../../base/time/dates'
import { xml } from '../../../base/wire/xml'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { requestJson } from '../../../webservice/requestJson'
import { hndlWSResp } from '../../../webservice/zip'

export type MeetingStatus = 'inProgress' | 'yetToStart' | 'overdue' | 'completed'

export interface Meeting {
  id: string
  title: string
  description: string
  /** Such as "9:30 AM - 10:10 AM". */
  time: string
  /**
   * Undefined when the platform sends a code other than 1 to 4; such a meeting is listed but
   * cannot be launched.
   */
  status: MeetingStatus | undefined
  /**
   * Worked out when the day is loaded, so it does not change while the page stays open.
   */
  canLaunch: boolean
  /** The platform's code of the meeting service. */
  type: string
  address: string
  /**
   * Kept as the text that was sent, because the page reports a meeting only if this is exactly
   * "False".
   */
  isMarked: string
  isOwn: boolean
  creatorName: string
  className: string
  sectionName: string
  subjectName: string
  planHeading: string
  /** The points of an outcome are markup from outside. */
  plans: { name: string; points: string[]; isBulleted: boolean }[]
  studentHeading: string
  /** One list for each entry that the platform sends. */
  studentLists: string[][]
}

/** Fetches the meetings of the day in which an instant lies. A failure shows a toast and throws. */
export async function fetchMeetings(day: number): Promise<Meeting[]> {
  const date = formatDate(day, DATE_MM_DD_YYYY)
  const wanted = xml`<GetVirtualClassRoomDetail organizationId='${store.get('organizationId')}' userId='${store.get('UserID')}'
    startDateTime='${date} 00:00:00' endDateTime='${date} 23:59:59' pageSize='0' pageNo='0' classID='0' sectionID='0' teacherID='0' status='0'/>`
  // A rejected request becomes undefined here, so that it leaves through the same toast as an
  // answer that is no object.
  const answer = await requestJson<{ virtualClassRoomDetails: unknown }>(
    'GetVirtualClassRoomDetails',
    xml`<GetVirtualClassRoomDetails>${wanted}</GetVirtualClassRoomDetails>`,
  ).catch(() => undefined)
  if (!answer || typeof answer !== 'object') throw toastedFailure(SERVER_ERROR)
  // One reading of the server's clock judges all entries alike, and a device with a wrong clock
  // does not shift the end of a meeting.
  const now = await getCurrentServerTimeInMillis()
  return listOf(answer.virtualClassRoomDetails).map(entry => meetingFrom(entry, now))
}

/** Reports the meeting of the key `meetingId` as held. A refusal is silent, and nothing is tried again. */
export async function setVirtualClassRoomAsComplete(): Promise<void> {
  const meeting = xml`<VirtualClass meetingId="${store.get('meetingId')}" userId="${store.get('UserID')}" isMarked="1"/>`
  const reply = await sendGeneralWebServiceRequest(xml`<MarkVirtualClassComplete>${meeting}</MarkVirtualClassComplete>`, {
    method: 'MarkVirtualClassComplete',
    isZipRequired: 0,
  })
  await hndlWSResp(reply).catch(() => console.info('The meeting was not reported as held.'))
}

type Entry = Record<string, unknown>

/**
 * Anything but an array counts as empty, and null entries are dropped, because the callers read
 * properties of each entry straight away.
 */
const listOf = (list: unknown): Entry[] => (Array.isArray(list) ? list.filter(Boolean) : [])
const text = (value: unknown) => String(value ?? '')

const statuses: Partial<Record<string, MeetingStatus>> = { 1: 'inProgress', 2: 'yetToStart', 3: 'overdue', 4: 'completed' }

function meetingFrom(entry: Entry, now: number): Meeting {
  const status = statuses[text(entry.MeetingStatus)]
  // An end that cannot be read counts as 0, which is long past, so a completed meeting without one
  // cannot be launched.
  const end = parseDate(text(entry.EndTime), DATE_TIME_FRMT_WEBSRVC) ?? 0
  const className = text(entry.ClassName)
  const plans = listOf(entry.learningOutcomes).map(plan => planFrom(plan, className))
  const names = listOf(entry.studentsNameList).map(({ studentName }) => text(studentName))
  // A completed meeting that ends at 10:10 can still be launched when the day is loaded at 10:05,
  // but not when it is loaded at 10:11.
  return {
    id: text(entry.MeetingId),
    title: text(entry.Title),
    description: text(entry.Description),
    time: `${clockTime(text(entry.StartTime))} - ${clockTime(text(entry.EndTime))}`,
    status,
    canLaunch: status === 'inProgress' || (status === 'completed' && now <= end),
    type: text(entry.MeetingType),
    address: text(entry.JoinURL),
    isMarked: text(entry.IsMarked),
    isOwn: text(entry.CreatedByUserID) === store.get('UserID'),
    creatorName: text(entry.CreatedByName),
    className,
    sectionName: text(entry.SectionName),
    subjectName: text(entry.SubjectName),
    planHeading: `${planKind(className)} ${plans.length > 1 ? 'Plan(s):' : 'Plan:'}`,
    plans,
    studentHeading: names.at(-1)?.includes(',') ? 'Student(s):' : 'Student:',
    studentLists: names.map(list => list.split(',').filter(name => name.trim())),
  }
}

/** "3/5/2027 9:30:00 AM" gives "9:30 AM". */
function clockTime(dateAndTime: string): string {
  // The limit of 2 keeps hours and minutes and drops the seconds without rounding. An empty text
  // yields a single blank, thanks to the defaults.
  const [, time = '', marker = ''] = dateAndTime.split(' ')
  return `${time.split(':', 2).join(':')} ${marker}`
}

function planKind(className: string): string {
  if (['VI', 'VII', 'VIII'].includes(className)) return 'Concept'
  return ['Level 1', 'Level 2'].includes(className) ? 'Weekly' : 'Lesson'
}

function planFrom({ lessonConceptName, learningOutcome }: Entry, className: string): Meeting['plans'][number] {
  // The pattern takes a carriage return together with its line feed, so a Windows line break gives
  // one paragraph tag and not two.
  const outcome = text(learningOutcome).replace(/\r\n?|\n/g, '<p>')
  const isBulleted = !['I', 'II', 'III'].includes(className)
  const points = isBulleted ? outcome.split('~') : [ASCIIToString(outcome)]
  return { name: text(lessonConceptName), points: points.filter(point => point.trim()), isBulleted }
}
