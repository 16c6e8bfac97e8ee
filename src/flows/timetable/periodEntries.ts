import type { PeriodEntry } from '../../ui/timetable/periodEntry'
import { isRunning, markOf, type Period, timeSpanOf } from './timetablePeriods'

/** What every list shows of a period at the given time. */
export const entryOf = (period: Period, now: number) =>
  ({
    id: `schedule${period.id}`,
    mark: markOf(period, now),
    heading: `${period.classSectionName} | ${period.subjectName}`,
    time: timeSpanOf(period),
    isHighlighted: isRunning(period, now),
    actionLabel: isRunning(period, now) ? 'Take Class' : 'Preview',
  }) satisfies Partial<PeriodEntry>
