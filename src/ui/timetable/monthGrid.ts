import { html, nothing } from 'lit-html'
import { weekday } from '../../base/time/calendar'
import { formatDate } from '../../base/time/dates'
import { schoolClock, schoolInstant } from '../../base/time/schoolTime'
import './monthGrid.css'

interface MonthGrid {
  /** Midnight of the chosen day, whose month is drawn. */
  day: number
  /** Midnight of today. */
  today: number
  /** How many periods each day has, by its number in the month. */
  counts: ReadonlyMap<number, number>
  choose(day: number): unknown
}

/** The days of a month as buttons, in weeks that begin on Monday. */
export function monthGrid({ day: chosen, today, counts, choose }: MonthGrid) {
  const { year, month } = schoolClock(chosen)
  const length = schoolClock(schoolInstant({ year, month: month + 1, day: 0 })).day
  const dayButton = (number: number) => {
    const day = schoolInstant({ year, month, day: number })
    const count = counts.get(number) ?? 0
    const periods = `${count} ${count === 1 ? 'period' : 'periods'}`
    return html`
      <button style="grid-column: ${schoolClock(day).weekday || 7}" aria-label="${formatDate(day, 'EE, MMM d')}, ${periods}"
        aria-current=${day === today ? 'date' : nothing} ?data-chosen=${day === chosen} @click=${() => choose(day)}>
        ${number} <small>${count ? html`${count}<span>${periods.replace(/^\d+/, '')}</span>` : nothing}</small>
      </button>`
  }
  return html`
    <div class="month-grid" role="group" aria-label=${formatDate(chosen, 'MMM yyyy')}>
      ${[...weekday.slice(1), weekday[0]].map(name => html`<span aria-hidden="true">${name.slice(0, 3)}</span>`)}
      ${Array.from({ length }, (_, index) => dayButton(index + 1))}
    </div>`
}
