import { vi } from 'vitest'
import type { Row } from '../base/schema/schema'
import { parseStoredDate } from '../base/time/dates'
import { services } from '../device/services'
import { elements } from './testPage'

const clock = vi.spyOn(services.GetRealElapsedTime, 'GetCurrentServerTime')

/** Stops the server clock at a time of the school, such as "2027/03/05 10:00:00", until the next `resetDevice`. */
export const stopClockAt = (time: string) => clock.mockResolvedValue({ currentServerTime: parseStoredDate(time) ?? 0, absoluteOffSet: 0 })

/** A period of teacher 501 on 5 March 2027, in Science of VII-A unless said otherwise. */
export const periodRow = (id: string, StartTime: string, EndTime: string, more: Partial<Row<'TimeTableSchedules'>> = {}) => ({
  ScheduleDetailId: id,
  UserID: '501',
  LessonPlanAssetId: '170201501',
  LessonPlanName: "A leaf's <b>kitchen",
  ChapterId: '170201',
  ChapterName: 'Nutrition in Plants',
  StartDate: '2027/03/05',
  EndDate: '2027/03/05',
  StartTime,
  EndTime,
  PlanClassId: '1702',
  ClassSecId: '17901',
  ClassSecName: 'VII-A',
  SubjectId: '1702100',
  SubjectName: 'Science',
  IsMarked: 'False',
  ...more,
})

/** What `open` needs for a device that holds March 2027 with these periods. */
export const storedMarch = (...periods: ReturnType<typeof periodRow>[]) => ({
  tables: { TimeTableSchedules: periods, TimeTableTemplate: [{ UserID: 501, PeriodId: 1 }] },
  keys: { UserID: 501, timetableMonth: '501 2027/03' },
})

/** The dot and the button of every listed period: "Ongoing, Take Class". */
export const periodStates = () =>
  elements('.period-entry').map(
    entry => `${entry.querySelector('.status-dot')?.ariaLabel}, ${entry.querySelector(':scope > button')?.textContent}`,
  )

export const selectedPeriods = () => elements('.period-entry[data-selected]').map(({ id }) => id)
