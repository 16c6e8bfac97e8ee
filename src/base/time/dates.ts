import { ordinalSuffix } from '../text/text'
import { DATE_FRMT_SQLITE, DATE_TIME_FRMT_SQLITE, DATE_TIME_FRMT_WEBSRVC } from './dateFormats'
import { datePattern } from './datePattern'
import { deviceClock, endOfSchoolDay, type Instant, SCHOOL_UTC_OFFSET_MS, schoolClock, startOfSchoolDay } from './schoolTime'
import { daysToMillis } from './times'

/** Stored in the tables for a missing date. */
const NO_DATE = ' '

/** Writes an instant in school time. */
export const formatDate = (instant: Instant, pattern: string) => datePattern(pattern).format(schoolClock(instant))

/** Writes an instant in the device's own zone. Only for what happened on this device, such as usage records. */
export const formatDeviceDate = (instant: Instant, pattern: string) => datePattern(pattern).format(deviceClock(instant))

/**
 * Reads a text in school time as milliseconds since 1970; undefined when it does not fit the pattern. A pattern without a
 * time gives the day at the present time of day.
 */
export const parseDate = (text: string | null, pattern: string) => datePattern(pattern).parse(text ?? '')

/** The instant of a date and time as the tables keep it; undefined when it is missing or unreadable. */
export const parseStoredDate = (text: string | null) => parseDate(text, DATE_TIME_FRMT_SQLITE)

/** Reformats a date string. Returns `NO_DATE` if it cannot be parsed, so that no screen shows 1970. */
export function customFormatDate(aInDateTime: string | null, aInDateTimeFormat: string, aOutDateTimeFormat: string): string {
  const date = parseDate(aInDateTime, aInDateTimeFormat)
  return date === undefined ? NO_DATE : formatDate(date, aOutDateTimeFormat)
}

export const formatWebServiceDate = (aInDateTime: string | null, aOutDateTimeFormat: string) =>
  customFormatDate(aInDateTime, DATE_TIME_FRMT_WEBSRVC, aOutDateTimeFormat)

/** Writes a stored date as lists and cards show it, "6 Jan 2017, 10:56 AM"; "" when it is missing. */
export const listDate = (stored: string | null) => customFormatDate(stored, DATE_TIME_FRMT_SQLITE, 'd NNN yyyy, hh:mm a').trim()

/** Turns a platform date that is sent in UTC, such as `AssignedOn`, into school time as the tables keep it. */
export function convertToIST(utcText: string | null): string {
  const asIfSchoolTime = parseDate(utcText, DATE_TIME_FRMT_WEBSRVC)
  return asIfSchoolTime === undefined ? NO_DATE : formatDate(asIfSchoolTime + SCHOOL_UTC_OFFSET_MS, DATE_TIME_FRMT_SQLITE)
}

// The "#…#" placeholders of `customFormat`, with their date patterns.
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

/** Formats a date with a template such as "#hh#:#mm# #AMPM#". Only the first occurrence of each placeholder is replaced. */
export const customFormat = (date: Instant, formatString: string) =>
  Object.entries(marks)
    .reduce((text, [mark, pattern]) => text.replace(`#${mark}#`, () => formatDate(date, pattern)), formatString)
    .replace('#th#', ordinalSuffix(schoolClock(date).day))
    .replace('#ampm#', formatDate(date, 'a').toLowerCase())

export const startDateIndentifyString = '0'
export const endDateIdentifyString = '1'

/** Returns the date in milliseconds, moved to the start or end of its day if schedules count in whole days. */
export function timeWithOffset(date: Instant, startEnd: '0' | '1' | '', isEndDateNormalizationAddRequired: boolean): number {
  if (!isEndDateNormalizationAddRequired || !startEnd) return Number(date)
  return startEnd === endDateIdentifyString ? endOfSchoolDay(date) : startOfSchoolDay(date)
}

/** Whether the date is a real server time. The device returns a date in 1970 until it knows one. */
export const validateServerDate = (tempDate: Date) => !String(tempDate.getFullYear()).startsWith('19')

const DAY = 'yyyy/M/d'

/** Not used by the app. */
export function addADayToDBDate(date: string): string {
  const day = parseDate(date, DAY)
  return day === undefined ? NO_DATE : formatDate(day + daysToMillis(1), DATE_FRMT_SQLITE)
}

/** Days from the first to the second. Rounded, because each is read at the present time of day, which moves on. Not used by the app. */
export const SubtractDates = (first: string, second: string) =>
  Math.round((Number(parseDate(second, DAY)) - Number(parseDate(first, DAY))) / daysToMillis(1))
