// The timetable is computed, not stored: today is arranged around the visitor's first visit, all other days follow a weekly plan.
import type { School } from '../handler'
import { DAY, MINUTE, sortableTime, startOfDay } from '../platformTime'
import { visitorRecord } from '../records'
import type { Period } from '../world/types/periodTypes'
import type { Teacher } from '../world/types/teacherTypes'
import { type Course, coursesOf, LESSON_LENGTH, weeklyPlan } from './weeklyPlan'

/** A period with the objects that its ids stand for. */
export interface DuePeriod extends Period, Course {
  chapterName: string
  lessonName: string
}

interface Times {
  start: number
  end: number
}

type Entry = Times & { course: Course; chapter: Course['plan']['chapters'][number]; lessonId?: string; isMarked?: boolean }

/** The running slot of each day on which the visitor has asked for the timetable, by the day's midnight. */
const runningSlots = visitorRecord('runningSlots', () => new Map<number, Times>())

function runningSlot(school: School): Times {
  const today = startOfDay(school.now)
  const start = Math.max(today, school.now - (school.now % (5 * MINUTE)) - 5 * MINUTE)
  const slot = runningSlots(school).get(today) ?? { start, end: start + LESSON_LENGTH }
  runningSlots(school).set(today, slot)
  return slot
}

/** Lets today's running slot end the posted number of `seconds` from now. The app learns of it with its next download. */
export async function moveRunningEnd(request: Request, school: School): Promise<Response> {
  const { seconds } = Object(await request.json().catch(() => undefined))
  if (!Number.isFinite(seconds)) return new Response('Send when the running period ends, such as {"seconds":20}', { status: 400 })
  runningSlot(school).end = school.now + seconds * 1000
  return new Response(null, { status: 204 })
}

/** Returns the teacher's periods from the first to the last day, both given as their midnight and both included. */
export function periodsBetween(school: School, teacher: Teacher, firstDay: number, lastDay: number): DuePeriod[] {
  const courses = coursesOf(school.world, teacher)
  runningSlot(school)
  const days = Array.from({ length: Math.floor((lastDay - firstDay) / DAY) + 1 }, (_, index) => firstDay + index * DAY)
  return days.flatMap(day => {
    const running = runningSlots(school).get(day)
    const entries = running ? entriesAround(running, courses) : regularEntries(day, courses, school.now)
    const dayId = teacher.id + sortableTime(day).slice(2, 10).replaceAll('/', '')
    return entries.map((entry, index) => periodOf(entry, `${dayId}${index + 1}`, teacher))
  })
}

/** Two periods that have ended, the running slot with two sections, and two that are to come. */
function entriesAround(running: Times, courses: readonly Course[]): Entry[] {
  // Soon after midnight the earlier periods are shorter, so that they still lie in this day.
  const length = Math.min(LESSON_LENGTH, (running.start - startOfDay(running.start)) / 2)
  const before = (count: number) => ({ start: running.start - count * length, end: running.start - (count - 1) * length })
  const after = (count: number) => {
    const start = running.start + count * (LESSON_LENGTH + 5 * MINUTE)
    return { start, end: start + LESSON_LENGTH }
  }
  const wanted: (Times & { section: string; subject: string; title?: string; isMarked?: boolean })[] = [
    { section: 'VII-A', subject: 'Mathematics', ...before(2), isMarked: true },
    { section: 'VII-B', subject: 'Mathematics', ...before(1) },
    { section: 'VII-A', subject: 'Science', ...running },
    { section: 'VII-B', subject: 'Science', ...running, isMarked: true },
    { section: 'VII-A', subject: 'Science', title: 'Acids, Bases and Salts', ...after(1) },
    { section: 'VII-B', subject: 'English', title: 'Reported Speech', ...after(2) },
  ]
  return wanted.flatMap(({ section, subject, title, ...times }, index) => {
    const course = courses.find(each => each.sectionName === section && each.plan.name === subject) ?? courses[index % courses.length]
    const chapter = course?.plan.chapters.find(each => each.title === title) ?? course?.plan.chapters[0]
    if (!course || !chapter) return []
    const withoutStages = title ? chapter.furtherLessons.find(({ stages }) => stages.length === 0) : undefined
    return [{ course, chapter, lessonId: withoutStages?.id, ...times }]
  })
}

/** Sundays are free, except on a month's last day. Past periods are marked, but for the last one of each day. */
function regularEntries(day: number, courses: readonly Course[], now: number): Entry[] {
  const isLastOfMonth = sortableTime(day + DAY).slice(8, 10) === '01'
  const weekday = new Date(day + DAY / 2).getUTCDay() || (isLastOfMonth ? 6 : 0)
  const lessons = weeklyPlan(courses).filter(each => each.weekday === weekday)
  return lessons.flatMap(({ course, slot }, index) => {
    const { chapters } = course.plan
    const chapter = chapters[Math.floor(day / (7 * DAY)) % chapters.length]
    const isMarked = day + slot.to < now && index < lessons.length - 1
    return chapter ? [{ course, chapter, start: day + slot.from, end: day + slot.to, isMarked }] : []
  })
}

function periodOf({ course, chapter, lessonId, start, end, isMarked = false }: Entry, id: string, teacher: Teacher): DuePeriod {
  const lesson = chapter.furtherLessons.find(each => each.id === lessonId) ?? chapter.lesson
  return {
    ...course,
    id,
    scheduleUserId: `${id}1`,
    teacherId: teacher.id,
    sectionId: course.section.id,
    planId: course.plan.id,
    chapterId: chapter.id,
    chapterName: chapter.title,
    lessonId: lesson.id,
    lessonName: lesson.title,
    start,
    end,
    isMarked,
  }
}
