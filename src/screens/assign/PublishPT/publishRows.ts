// The rows of the publishing page, their checks and their request.
import { IS_GROUP_MANAGMENT } from '../../../base/settings/configuration'
import { DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { type DateAndTime, emptyFields, fieldsAt, instantOf } from '../../../base/time/fieldTimes'
import { xml } from '../../../base/wire/xml'
import type { PlacementSection } from '../../../flows/assigning/placementSections'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'

export interface PublishRow extends PlacementSection {
  value: DateAndTime
  isSelected: boolean
  /** Whether the teacher has entered a date. One that is cleared again leaves the section out. */
  isChanged: boolean
}

export interface Listing {
  rows: readonly PublishRow[]
  /** False without a row, and where the listing stopped at a schedule whose state the school does not tell. */
  canPublish: boolean
}

export const CHOOSE_SECTION = 'Please click on class section to select date and time.'

/** Lists the sections that have a schedule. Without group management all are selected for good. */
export function listingOf(sections: readonly PlacementSection[]): Listing {
  const scheduled = sections.filter(({ scheduleDetailId }) => scheduleDetailId)
  const stop = scheduled.findIndex(({ isScheduled }) => isScheduled === undefined)
  const rows = (stop < 0 ? scheduled : scheduled.slice(0, stop)).map(section => ({
    ...section,
    value: fieldsOf(section.publishDate),
    isSelected: !IS_GROUP_MANAGMENT && !section.isPublished,
    isChanged: false,
  }))
  return { rows, canPublish: stop < 0 && rows.length > 0 }
}

/** The rows that the teacher publishes now. Only these are checked. */
const chosenRows = (rows: readonly PublishRow[]) => rows.filter(({ isSelected, isChanged }) => isSelected || isChanged)

/** Lists the sections as the school has them by now, with the choices and the changed dates of the page's rows. */
export function withChanges(sections: readonly PlacementSection[], rows: readonly PublishRow[]): PublishRow[] {
  const onPage = new Map(rows.map(row => [row.scheduleDetailId, row]))
  return listingOf(sections).rows.map(present => {
    const row = onPage.get(present.scheduleDetailId)
    return row
      ? { ...present, isSelected: row.isSelected, isChanged: row.isChanged, value: hasOtherDate(row) ? row.value : present.value }
      : present
  })
}

function hasOtherDate({ value, publishDate }: PublishRow): boolean {
  const { date, time } = fieldsOf(publishDate)
  return value.date !== date || value.time !== time
}

const fieldsOf = (instant: number | undefined) => (instant === undefined ? emptyFields : fieldsAt(instant))

/** Returns why the rows cannot be published at `now`, if there is a reason. */
export function publishProblem(rows: readonly PublishRow[], now: number): string | undefined {
  const chosen = chosenRows(rows)
  if (!chosen.length) return rows.every(({ isPublished }) => isPublished) ? 'You have already published the reports' : CHOOSE_SECTION
  if (chosen.some(({ value }) => !value.date)) return 'Select Start Date'
  if (chosen.some(({ value }) => !value.time)) return 'Select Start Time'
  if (chosen.some(isBeforeScheduleEnd)) return 'Publish date and time should be more than schedule end date-time'
  if (chosen.some(({ value }) => (instantOf(value) ?? 0) < now)) return 'Publish date and time cannot be less than current date and time'
  return undefined
}

/** Compares whole minutes, since the fields have no seconds. */
function isBeforeScheduleEnd({ value, scheduleEnd = 0 }: PublishRow): boolean {
  const instant = instantOf(value)
  return instant !== undefined && instant < scheduleEnd - (scheduleEnd % 60_000)
}

/** "05/03/2027 09:05 AM", as it is shown and sent; empty without a date and time. */
export const publishText = (instant: number | undefined) =>
  instant === undefined ? '' : formatDate(instant, DATE_TIME_FRMT_DISPLAY_WITHOUT_SECONDS_WITH_MM)

/** Sends every row that has a date, also the published ones: the school may take a missing one for none. */
export function sendPublishDates(rows: readonly PublishRow[]) {
  const elements = rows.flatMap(({ sectionId, scheduleDetailId, value }) => {
    const date = publishText(instantOf(value))
    return date ? xml`<PublishPlacementTest sectionId="${sectionId}" scheduleDetailId="${scheduleDetailId}" publishDate="${date}"/>` : []
  })
  return sendGeneralWebServiceRequest(xml`<PublishPlacementTests>${elements}</PublishPlacementTests>`, {
    method: 'PublishPlacementTest',
    isZipRequired: 0,
  })
}
