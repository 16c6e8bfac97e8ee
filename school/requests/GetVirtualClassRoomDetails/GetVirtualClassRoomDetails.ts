/*
 * Lists the planned meetings that start within a requested period. The bounds arrive as text in
 * school time, and instantOf turns them into instants that can be compared with the stored starts.
 * detailsOf then writes out each meeting, with schoolTime formatting its start and end. Paging and
 * the other filters must be '0', so the whole period comes back at once.
 */
import { handler } from '../../handler'
import { meetingStatus, type PlannedMeeting, plannedMeetings } from '../../notifications/meetingStore'
import { schoolTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { json } from '../../soap/replies'
import { exactly, id, meetingTime } from '../../soap/values'
import { teacherOf } from '../../world/find'

const all = exactly('0')

const reads = child(
  'GetVirtualClassRoomDetail',
  attributes({
    organizationId: id,
    userId: id,
    startDateTime: meetingTime,
    endDateTime: meetingTime,
    pageSize: all,
    pageNo: all,
    classID: all,
    sectionID: all,
    teacherID: all,
    status: all,
  }),
)

/** Every teacher is invited to every meeting. */
export default handler({ reads, isZipRequired: 0 }, ({ userId, startDateTime, endDateTime }, school) => {
  teacherOf(school.world, userId)
  // Only the start counts, and both bounds are included. A meeting that starts exactly at
  // endDateTime is listed, while one that began before startDateTime is not, even if it is still
  // running.
  const meetings = [...plannedMeetings(school).values()].filter(
    ({ start }) => start >= instantOf(startDateTime) && start <= instantOf(endDateTime),
  )
  return json({ virtualClassRoomDetails: meetings.map(meeting => detailsOf(meeting, school.now)) })
})

/**
 * Reads month, day and year in that order, at an offset of +05:30: '04/15/2024 10:00:00' becomes
 * '2024-04-15T10:00:00+05:30', which is 04:30 UTC. Nothing is padded, so month and day need two
 * digits to give a valid ISO time.
 */
const instantOf = (time: string) => Date.parse(`${time.replace(/^(\d+)\/(\d+)\/(\d+) /, '$3-$1-$2T')}+05:30`)

const MEETING_PAGE = 'https://demo.school/meeting.html'

/**
 * LessonName shows only the first plan, or nothing if there is none, while learningOutcomes covers
 * all plans. The students are joined into one element: 'A' and 'B' give a single entry 'A,B', and
 * a meeting without students gives an empty list.
 */
const detailsOf = (meeting: PlannedMeeting, now: number) => ({
  MeetingId: Number(meeting.id),
  MeetingStatus: meetingStatus(meeting, now),
  Title: meeting.title,
  Description: meeting.description,
  StartTime: schoolTime(meeting.start),
  EndTime: schoolTime(meeting.end),
  MeetingType: meeting.type,
  JoinURL: `${MEETING_PAGE}?id=${meeting.id}`,
  InviteURL: MEETING_PAGE,
  IsMarked: meeting.isHeld ? 'True' : 'False',
  ClassName: meeting.className,
  SectionName: meeting.sectionName,
  CreatedByUserID: Number(meeting.creator.id),
  CreatedByName: meeting.creator.name,
  SubjectName: meeting.subjectName,
  LessonName: meeting.plans[0]?.name ?? '',
  learningOutcomes: meeting.plans.map(({ name, outcome }) => ({ lessonConceptName: name, learningOutcome: outcome })),
  studentsNameList: meeting.students.length ? [{ studentName: meeting.students.join(',') }] : [],
})
