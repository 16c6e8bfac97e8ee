// The values of date and time fields. They mean the school's time, and have no seconds.
import { formatDate, parseDate } from './dates'

/** As the browser's inputs hold them: "2027-03-05" and "09:05". Either may be empty. */
export interface DateAndTime {
  date: string
  time: string
}

export interface Period {
  start: DateAndTime
  end: DateAndTime
}

export const emptyFields: DateAndTime = { date: '', time: '' }

export const fieldsAt = (instant: number): DateAndTime => ({ date: formatDate(instant, 'yyyy-MM-dd'), time: formatDate(instant, 'HH:mm') })

/** Returns the instant in milliseconds; undefined while a field is empty. */
export const instantOf = ({ date, time }: DateAndTime) => parseDate(`${date} ${time}:00`, 'yyyy-MM-dd HH:mm:ss')

/** The period from an instant to 11:59 PM of its day. */
export const restOfDay = (start: number): Period => ({ start: fieldsAt(start), end: { ...fieldsAt(start), time: '23:59' } })
