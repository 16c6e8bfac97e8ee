import { html, nothing } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import type { DateAndTime, Period } from '../../base/time/fieldTimes'
import { SCHOOL_UTC_OFFSET_MS } from '../../base/time/schoolTime'
import './fields.css'
import './dateTimeFields.css'

interface Field<Value> {
  label: string
  value: Value
  /** The page stores the value and draws again. Without it the field is read-only. */
  change?(value: Value): unknown
}

interface DateTimeField extends Field<DateAndTime> {
  /** Names of the two inputs for screen readers. */
  dateLabel: string
  timeLabel: string
}

/** "Starts on" and "Ends on", each with a date and a time. */
export function periodFields({ period, change }: { period: Period; change?(period: Period): unknown }) {
  const boundary = (which: keyof Period, label: string, name: string) =>
    dateAndTime({
      label,
      dateLabel: `${name} Date`,
      timeLabel: `${name} Time`,
      value: period[which],
      change: change && (value => change({ ...period, [which]: value })),
    })
  return html`<div class="fields date-times">${boundary('start', 'Starts on', 'Start')}${boundary('end', 'Ends on', 'End')}${zoneNote()}</div>`
}

export const dateTimeField = (field: DateTimeField) => html`<div class="fields date-times">${dateAndTime(field)}${zoneNote()}</div>`

/** A day alone, as "2027-03-05" or empty. */
export const dateField = (field: Field<string>) =>
  html`<div class="fields date-times"><fieldset><legend>${field.label}</legend>${input('date', field)}</fieldset></div>`

const dateAndTime = ({ label, dateLabel, timeLabel, value, change }: DateTimeField) => html`
  <fieldset>
    <legend>${label}</legend>
    ${input('date', { label: dateLabel, value: value.date, change: change && (date => change({ ...value, date })) })}
    ${input('time', { label: timeLabel, value: value.time, change: change && (time => change({ ...value, time })) })}
  </fieldset>`

// Without `max`, browsers accept years of six digits.
const input = (type: 'date' | 'time', { label, value, change }: Field<string>) => html`
  <input type=${type} aria-label=${label} max=${type === 'date' ? '9999-12-31' : nothing} .value=${live(value)} ?readonly=${!change}
    @input=${({ target }: Event) => target instanceof HTMLInputElement && change?.(target.value)} />`

const isDeviceInSchoolZone = () => new Date().getTimezoneOffset() * -60_000 === SCHOOL_UTC_OFFSET_MS

const zoneNote = () => (isDeviceInSchoolZone() ? nothing : html`<p>Times are the school's (India Standard Time).</p>`)
