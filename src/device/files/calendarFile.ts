import type { CalendarEvent } from '../../plugin/retiredOperations'

/** Returns one event as an iCalendar file, which is how a web app hands it to a calendar. */
export function calendarFile([title, location, notes, start, end]: CalendarEvent): Blob {
  const event = [
    `UID:${crypto.randomUUID()}`,
    `DTSTAMP:${utcTime(Date.now())}`,
    `DTSTART:${utcTime(start)}`,
    `DTEND:${utcTime(end)}`,
    `SUMMARY:${escaped(title)}`,
    `LOCATION:${escaped(location)}`,
    `DESCRIPTION:${escaped(notes)}`,
  ]
  const lines = ['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//Morning Bell//EN', 'BEGIN:VEVENT', ...event, 'END:VEVENT', 'END:VCALENDAR']
  return new Blob(lines.map(line => `${line}\r\n`))
}

const utcTime = (time: number) => new Date(time).toISOString().replace(/[-:]|\.\d+/g, '')

const escaped = (text: string) => text.replace(/[\\;,]/g, '\\$&').replace(/\r\n?|\n/g, '\\n')
