import { ordinalSuffix } from '../text/text'
import { DATE_FRMT_SQLITE, DATE_TIME_FRMT_WEBSRVC } from './dateFormats'
import { datePattern } from './datePattern'
import { daysToMillis } from './times'

/** How the tables keep a date that is not there. */
export const NO_DATE = ' '

/** How far India's time is ahead of UTC, for devices that do not know the server's clock. */
export const absoluteOffsetForIos = 19_800_000

export const formatDate = (date: Date, pattern: string) => datePattern(pattern).format(date)

/** Nothing when the text does not fit the pattern. A pattern without a time gives the day at the present time of day. */
export const parseDate = (text: string | null, pattern: string) => datePattern(pattern).parse(text ?? '')

/** Writes a date text in another pattern. One that cannot be read stays a missing date: no teacher is to read of 1970. */
export function customFormatDate(aInDateTime: string | null, aInDateTimeFormat: string, aOutDateTimeFormat: string): string {
  const date = parseDate(aInDateTime, aInDateTimeFormat)
  return date ? formatDate(date, aOutDateTimeFormat) : NO_DATE
}

export const formatWebServiceDate = (aInDateTime: string | null, aOutDateTimeFormat: string) =>
  customFormatDate(aInDateTime, DATE_TIME_FRMT_WEBSRVC, aOutDateTimeFormat)

// What stands between "#" in a text for `customFormat`, and the pattern that it means.
const marks = {
  YYYY: 'yyyy',
  YY: 'yy',
  MMMM: 'MMM',
  MMM: 'NNN',
  MM: 'MM',
  M: 'M',
  DDDD: 'EE',
  DDD: 'E',
  DD: 'dd',
  D: 'd',
  hhh: 'H',
  hh: 'hh',
  h: 'h',
  mm: 'mm',
  m: 'm',
  ss: 'ss',
  s: 's',
  AMPM: 'a',
}

/** Writes a date into a text such as "#hh#:#mm# #AMPM#". Of several equal marks only the first is replaced. */
export const customFormat = (date: Date, formatString: string) =>
  Object.entries(marks)
    .reduce((text, [mark, pattern]) => text.replace(`#${mark}#`, () => formatDate(date, pattern)), formatString)
    .replace('#th#', ordinalSuffix(date.getDate()))
    .replace('#ampm#', formatDate(date, 'a').toLowerCase())

export const startDateIndentifyString = '0'
export const endDateIdentifyString = '1'

/** The moment of a date in milliseconds. Where schedules count in whole days, it is moved to the start or the end of its day. */
export function timeWithOffset(date: Date, startEnd: '0' | '1' | '', isEndDateNormalizationAddRequired: boolean): number {
  if (!isEndDateNormalizationAddRequired || !startEnd) return date.getTime()
  const bound = new Date(date)
  return startEnd === endDateIdentifyString ? bound.setHours(23, 59, 59, 0) : bound.setHours(0, 0, 0, 0)
}

/** The device answers with a time of the last century while it has not learnt the server's. */
export const validateServerDate = (tempDate: Date) => !String(tempDate.getFullYear()).startsWith('19')

const DAY = 'yyyy/M/d'

export function addADayToDBDate(date: string): string {
  const day = parseDate(date, DAY)
  if (!day) return NO_DATE
  day.setDate(day.getDate() + 1)
  return formatDate(day, DATE_FRMT_SQLITE)
}

/** Days from the first to the second. Rounded, because a day on which the clocks change has no 24 hours. */
export const SubtractDates = (first: string, second: string) =>
  Math.round((Number(parseDate(second, DAY)) - Number(parseDate(first, DAY))) / daysToMillis(1))
