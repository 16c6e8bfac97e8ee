import { DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS } from '../../../base/time/dateFormats'
import { formatDate, parseStoredDate } from '../../../base/time/dates'
import type { ResourceCard } from '../../../ui/resources/resourceCard'

/** A card of a subject's content list. */
export interface ListRow extends ResourceCard {
  /** A sorted list shows the lower ranks first. */
  sortType: number
}

/** Returns the line for a stored date, or no line when the date is missing or unreadable. */
export function dateLine(label: string, stored: string | undefined, pattern = DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS): string[] {
  const date = parseStoredDate(stored ?? null)
  return date === undefined ? [] : [label + formatDate(date, pattern)]
}

export const scheduleLines = (start: string, due: string | undefined) => [
  ...dateLine('Start Date: ', start),
  ...dateLine('Due Date: ', due),
]

/** Compares two stored dates; a missing one counts as time 0. */
export const isLater = (date: string | undefined, than: string) => (parseStoredDate(date ?? null) ?? 0) > (parseStoredDate(than) ?? 0)
