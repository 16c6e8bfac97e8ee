import { html, nothing } from 'lit-html'
import { tabs } from '../forms/tabs'
import { wayOut } from '../layout/wayOut'
import { icon } from '../pictures/icons'
import './classBar.css'

export type ClassTab = 'resources' | 'attendance' | 'eyes'

interface ClassBar {
  heading: string
  /** The period's date and times. */
  when: string
  /** "HH:mm"; empty without a countdown. */
  timeLeft: string
  /** The socket's state; left out where no sign is shown. */
  connection?: string
  tabs?: { selected: ClassTab; isLocked: boolean; choose(tab: ClassTab): unknown }
  isExitLocked?: boolean
  exit(): unknown
}

const items = [
  { value: 'resources', label: 'Resources' },
  { value: 'attendance', label: 'Attendance' },
  { value: 'eyes', label: 'Eyes on Teacher' },
] as const

const connectionLabels: Record<string, string> = { Connected: 'online', Connecting: 'connecting' }

/** A page of the live class. Its bar replaces the app's header, whose Home would leave the class running. */
export const classPage = (bar: ClassBar, content: unknown) => html`
  <header class="class-bar">
    <hgroup><h1>${bar.heading}</h1><p>${bar.when}</p></hgroup>
    ${wayOut('Exit', () => bar.exit(), { content: html`${icon('leave')}Exit`, isLocked: bar.isExitLocked })}
    <div class="signs">
      ${bar.timeLeft ? html`<span role="timer" aria-label="Time left">${icon('clock')}${withUnits(bar.timeLeft)} left</span>` : nothing}
      ${bar.connection === undefined ? nothing : connectionSign(connectionLabels[bar.connection] ?? 'offline')}
    </div>
  </header>
  <div class="class-content">
    ${bar.tabs ? html`<fieldset ?disabled=${bar.tabs.isLocked}>${tabs<ClassTab>({ ...bar.tabs, label: 'Live class', items })}</fieldset>` : nothing}
    ${content}
  </div>`

/** "01:05" becomes "1 h 5 min", and "00:00" "Less than 1 min", since seconds are left out. */
function withUnits(time: string): string {
  const [hours, minutes] = time.split(':').map(Number)
  if (hours) return `${hours} h ${minutes} min`
  return minutes ? `${minutes} min` : 'Less than 1 min'
}

const connectionSign = (label: string) => html`<span role="status" aria-label="Connection" data-connection=${label}>${label}</span>`
