/** A rule for the value of an attribute or text. */
export interface Value {
  /** Describes the rule in the log. */
  expected: string
  accepts(text: string): boolean
  isOptional?: boolean
  isPadded?: boolean
}

/** An attribute that may be left out; it then reads as undefined. */
export const optional = (value: Value): Value & { isOptional: true } => ({ ...value, isOptional: true })

/** A value that may have blanks around it; it is read without them. */
export const padded = <Inner extends Value>(value: Inner): Inner => ({ ...value, isPadded: true })

const matching = (expected: string, pattern: RegExp): Value => ({ expected, accepts: text => pattern.test(text) })

export const anyText = matching('a text', /\S/)

export const anything = matching('a text or nothing', /^/)

export const id = matching('an id', /^[1-9]\d*$/)

/** Error reports can be sent before anybody has signed in. */
export const idOrNothing = matching('an id or nothing', /^([1-9]\d*)?$/)

export const idOrZero = matching('an id or 0', /^(0|[1-9]\d*)$/)

export const idList = matching('ids joined by commas', /^[1-9]\d*(,[1-9]\d*)*$/)

export const idListOrNothing = matching('ids joined by commas, or nothing', /^([1-9]\d*(,[1-9]\d*)*)?$/)

export const numberListOrNothing = matching('whole numbers joined by commas, or nothing', /^(\d+(,\d+)*)?$/)

/** The start or end of a schedule. */
export const scheduleTime = matching('a time like 3/5/2027 9:5:0 AM', /^[1-9]\d?\/[1-9]\d?\/\d{4} [1-9]\d?(:\d\d?){2} [AP]M$/)

export const publishTime = matching('a time like 05/03/2027 09:05 AM', /^\d\d\/\d\d\/\d{4} \d\d:\d\d [AP]M$/)

/** "-1" stands for individual students. The group of the whole class has an empty id. */
export const groupIdList = matching('-1, or ids joined by "|"', /^(-1|\d*(\|\d+)*)$/)

/** One of these texts. */
export const exactly = (...wanted: string[]): Value => ({ expected: `"${wanted.join('" or "')}"`, accepts: text => wanted.includes(text) })

/** The path of a zip, as given in its reply. */
export const zipPath = matching('the path of a zip, with a backslash', /^[^\\/]+\\[^\\/]+\.zip$/)

/** The format of the device's database: 2024/03/05 09:07:03. */
export const databaseTime = matching('a time like 2024/03/05 09:07:03', /^\d{4}\/\d\d\/\d\d \d\d:\d\d:\d\d$/)

/** Marks as a teacher types them: 7, 7., .5, -1. */
export const decimal = matching('a decimal number', /^-?(\d+\.?\d*|\.\d+)$/)

export const contentUsageTime = matching('a time like 2024-03-05 09:07:03', /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

export const contentUsageTimeOrNothing: Value = {
  expected: `${contentUsageTime.expected}, or nothing`,
  accepts: text => !text || contentUsageTime.accepts(text),
}

export const wholeNumber = matching('a whole number', /^\d+$/)

export const wholeNumberOrNothing = matching('a whole number or nothing', /^\d*$/)

export const isoTimeOrNothing = matching('a time in ISO 8601 or nothing', /^(\d{4}-\d\d-\d\dT[\d:.]+Z)?$/)

export const isoTime = matching('a time in ISO 8601', /^\d{4}-\d\d-\d\dT[\d:.]+Z$/)

/** The format of the request envelope: 5/3/2024 @ 9:7:3. */
export const deviceTime = matching('a time like 5/3/2024 @ 9:7:3', /^[1-9]\d?\/[1-9]\d?\/\d{4} @ (0|[1-9]\d?)(:(0|[1-9]\d?)){2}$/)

/** Android is 0, iOS 1. */
export const platformCode = matching('0 or 1', /^[01]$/)

export const midnight = matching('a time like 3/1/2027 12:00 AM', /^[1-9]\d?\/[1-9]\d?\/\d{4} 12:00 AM$/)

export const isoMidnight = matching('a day like 2027-03-05 00:00:00', /^\d{4}-\d\d-\d\d 00:00:00$/)

export const meetingTime = matching('a time like 03/05/2027 23:59:59', /^\d\d\/\d\d\/\d{4} \d\d:\d\d:\d\d$/)
