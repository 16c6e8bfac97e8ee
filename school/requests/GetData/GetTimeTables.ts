/*
 * Builds a teacher's timetable as one zipped document with three parts: the weekly plan, the dated
 * periods of the asked range, and the slots of a day. The teacher is looked up first because both
 * the plan and the periods are worked out from that record, while the slots are the same for
 * everyone. Weekly entries and slots show times through timeOfDay, and dated periods go through
 * scheduleElement, which also needs the school to tell whether a period is marked.
 */
import { handler, type School } from '../../handler'
import { readSchoolTime, sortableTime, utcTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { zip } from '../../soap/replies'
import { id, midnight } from '../../soap/values'
import { xml } from '../../soap/xml'
import { isPeriodMarked } from '../../timetable/periodMarks'
import { type DuePeriod, periodsBetween } from '../../timetable/periods'
import { coursesOf, slots, weeklyPlan } from '../../timetable/weeklyPlan'
import { teacherOf } from '../../world/find'

const reads = child('GetTimeTable', attributes({ TeacherId: id, StartDate: midnight, EndDate: midnight }))

/**
 * Indexed by the plan's weekday number, so Sunday has to stay at 0.
 */
const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

/** Returns the weekly plan, the periods up to and including the day of `EndDate`, and the slots of a day. Always a zip. */
export default handler({ reads }, ({ TeacherId, StartDate, EndDate }, school) => {
  const teacher = teacherOf(school.world, TeacherId)
  // Slot times are milliseconds since midnight: 33,600,000 is 9 hours and 20 minutes, which
  // timeOfDay shortens to 9:20 AM by cutting the date and the seconds.
  const week = weeklyPlan(coursesOf(school.world, teacher)).map(
    ({ weekday, slot, course: { schoolClass, section, plan } }) => xml`
      <period PeriodId="${slot.id}" WorkingDayofWeek="${WEEKDAYS[weekday] ?? ''}" PlanClassId="${plan.id}" Class="${schoolClass.name}"
        SectionName="${section.name}" SectionId="${section.id}" SubjectID="${plan.subjectId}" SubjectName="${plan.name}"
        from="${timeOfDay(slot.from)}" to="${timeOfDay(slot.to)}"/>`,
  )
  const periods = periodsBetween(school, teacher, readSchoolTime(StartDate), readSchoolTime(EndDate))
  const grid = slots.map(
    slot => xml`<Slot periodid="${slot.id}" from="${timeOfDay(slot.from)}" to="${timeOfDay(slot.to)}" Type="${slot.type}" CustomID="0"/>`,
  )
  return zip(xml`
    <Teacher UserID="${teacher.id}">
      <TimeTableTemplate>${week}</TimeTableTemplate>
      <schedules>${periods.map(period => scheduleElement(period, school))}</schedules>
      <SlotType>${grid}</SlotType>
    </Teacher>`)
})

/** Writes milliseconds since midnight as 9:20 AM. */
const timeOfDay = (sinceMidnight: number) => utcTime(sinceMidnight).replace(/^\S+ (\d+:\d+):\d+/, '$1')

function scheduleElement(period: DuePeriod, school: School) {
  // The date and the time are split at the space between them. The defaults only satisfy the type
  // of an array element that may be absent.
  const [startDate = '', startTime = ''] = sortableTime(period.start).split(' ')
  const [endDate = '', endTime = ''] = sortableTime(period.end).split(' ')
  return xml`
    <schedule ScheduleDetailID="${period.id}" LessonPlanAssetID="${period.lessonId}" LessonPlanName="${period.lessonName}"
      ChapterID="${period.chapterId}" ChapterName="${period.chapterName}" StartDate="${startDate}" EndDate="${endDate}"
      StartTime="${startTime}" EndTime="${endTime}" PlanClassId="${period.planId}" ClassSecId="${period.sectionId}"
      ClassSecName="${period.sectionName}" SubjectId="${period.plan.subjectId}" SubjectName="${period.plan.name}" Status=""
      ScheduleUserID="${period.scheduleUserId}" IsMarked="${isPeriodMarked(school, period) ? 'True' : 'False'}"/>`
}
