import { DATE_TIME_FRMT_WEBSRVC } from '../time/dateFormats'
import { formatDate } from '../time/dates'
import { xml } from '../wire/xml'
import type { ScheduleScope } from './editRemarks'

/** Sends an assignment back to its student. */
export interface Rejection extends ScheduleScope {
  scheduleUserId: string
  newEnd: number
  remarks: string
}

export const ALREADY_MARKED = 'The work is marked by now and can no longer be sent back.'

/** The toast for marks that waited while a rejection, whose answer got lost, had reached the school. */
export const marksWithdrawn = (name: string) =>
  `${name}: The work was sent back, so the marks and grades that were not sent yet are withdrawn.`

/** The blanks in the values belong to the format. */
export const rejectionRequest = ({ scheduleUserId, newEnd, remarks }: Omit<Rejection, keyof ScheduleScope>) =>
  xml`<Rejections><AssignmentReject ScheduleUserId=" ${scheduleUserId} " IsRejection="1" IsMark="1" ExtendedDate=" ${formatDate(newEnd, DATE_TIME_FRMT_WEBSRVC)}" Remarks=" ${remarks}"/></Rejections>`
