/**
 * Names months and weekdays in English, indexed from 0, so a month numbered 1 to 12 needs 1
 * subtracted.
 */
export const month_names = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const
export const month_names_short = month_names.map(name => name.slice(0, 3))
export const weekday = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const
