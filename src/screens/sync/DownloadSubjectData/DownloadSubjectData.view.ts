/*
 * Builds the lit-html templates of the class setup page: the class cards, the notice for an empty
 * list, the running download and the closing confirmation. The functions keep no state. The page
 * passes in its classes or its current ClassDownload record, and draws again whenever that record
 * changes. Taps go back through the callbacks it supplies, so nothing here touches the store or
 * starts a download.
 */
import { html } from 'lit-html'
import { SLIDE_MENU_SYNC } from '../../../base/text/messages'
import { notice } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'
import { ring, wholePercent } from '../../../ui/progress/ring'
import { classOnDevice, estimatedMinutes, type OnDevice, type SchoolClass, type Subject } from './DownloadSubjectData.data'
import './DownloadSubjectData.css'

interface Choices {
  setUp(schoolClass: SchoolClass): unknown
  launch(schoolClass: SchoolClass): unknown
}

export const classesView = (classes: readonly SchoolClass[], choices: Choices) => html`
  <section class="classes">
    <h1>Your classes</h1>
    <p>Set up a class once, and its subjects are on this device.</p>
    <ul class="cards">${classes.map(schoolClass => classCard(schoolClass, choices))}</ul>
  </section>`

/**
 * The two buttons have separate conditions: Launch needs at least one complete subject, the
 * download button needs a class state other than 'all'. A class in state 'part' with one complete
 * subject therefore shows both.
 */
function classCard(schoolClass: SchoolClass, { setUp, launch }: Choices) {
  const onDevice = classOnDevice(schoolClass)
  return html`
    <li class="card ${onDevice}">
      <h2><span>Class</span> ${schoolClass.name}</h2>
      <p>${subjectCount(schoolClass)}</p>
      ${readySubjects(schoolClass) ? html`<button class="main" aria-description=${schoolClass.name} @click=${() => launch(schoolClass)}>Launch</button>` : ''}
      ${onDevice === 'all' ? '' : html`<button aria-description=${schoolClass.name} @click=${() => setUp(schoolClass)}>${icon('download')} ${offers[onDevice]}</button>`}
    </li>`
}

/**
 * 'all' is left out because classCard shows no download button for it. Any other state added to
 * OnDevice must get a label here, or the code does not compile.
 */
const offers: Record<Exclude<OnDevice, 'all'>, string> = { nothing: 'Click To Download', part: 'Resume Download' }

/**
 * A subject that is only partly on the device does not count. classCard uses the number as a
 * condition, so 0 hides Launch.
 */
const readySubjects = ({ subjects }: SchoolClass) => subjects.filter(({ onDevice }) => onDevice === 'all').length

function subjectCount(schoolClass: SchoolClass): string {
  const { subjects } = schoolClass
  const count = `${subjects.length} ${subjects.length === 1 ? 'subject' : 'subjects'}`
  const ready = readySubjects(schoolClass)
  // With 2 of 5 subjects complete this gives "2 of 5 subjects ready"; with none or all 5 complete
  // it gives "5 subjects".
  return ready && ready < subjects.length ? `${ready} of ${count} ready` : count
}

export const noClassesView = (sync: () => unknown) =>
  notice({
    picture: emptyDesk,
    title: 'No Classes are tagged',
    text: 'Ask your school to enter you for your classes. After the next synchronisation they are here.',
    actions: { [SLIDE_MENU_SYNC]: sync },
  })

const emptyDesk = html`
  <svg class="empty-desk" viewBox="0 0 240 140" aria-hidden="true">
    <rect x="45" y="8" width="150" height="74" rx="6" fill="var(--accent-soft)" stroke="var(--accent)" stroke-width="4" />
    <path d="M66 34h52M66 50h34" stroke="var(--accent)" stroke-width="4" stroke-linecap="round" opacity="0.35" />
    <path d="M60 104h120M74 104v30M166 104v30" stroke="var(--ink-soft)" stroke-width="5" stroke-linecap="round" />
    <path d="M104 99h32v-6h-32z" fill="#ffd166" />
  </svg>`

export interface ClassDownload {
  schoolClass: SchoolClass
  /**
   * Reported separately, not worked out from subjectPercents. The page ends the download once it
   * reaches 100.
   */
  percent: number
  /** By plan id. */
  subjectPercents: Map<string, number>
  speed: string
  isSlow: boolean
}

/**
 * A subject has no entry in the map until its first report, so it starts at 0. The status
 * paragraph stays in place even when it is blank, so that screen readers announce the warning when
 * its text appears.
 */
export function downloadView({ schoolClass, percent, subjectPercents, speed, isSlow }: ClassDownload, cancel: () => unknown) {
  const [from, to] = estimatedMinutes(schoolClass.subjects.length)
  return html`
    <section class="class-download">
      <h1>Setting-up Class ${schoolClass.name}</h1>
      ${ring(percent, 'Progression', html`<p><strong>${wholePercent(percent)}%</strong>PROGRESSION</p>`)}
      <p class="pace">
        <span>Estimated time : <strong>${from}-${to} mins</strong></span>
        <span>Download speed : <strong>${speed}</strong></span>
      </p>
      <p class="slow" role="status">${isSlow ? 'Slow internet connection' : ''}</p>
      <ul>${schoolClass.subjects.map(subject => subjectProgress(subject, subjectPercents.get(subject.planId) ?? 0))}</ul>
      <p class="hint">You can put the device aside; just leave the app open. If the connection breaks, nothing is lost.</p>
      <button @click=${cancel}>Cancel</button>
    </section>`
}

/**
 * Only exactly 100 brings the tick; 99.5 still counts as unfinished. The visible name is hidden
 * from screen readers because the ring receives the same name.
 */
const subjectProgress = ({ name }: Subject, percent: number) => html`
  <li class=${percent === 100 ? 'done' : ''}>
    ${ring(percent, name, percent === 100 ? icon('tick') : undefined)}
    <span aria-hidden="true">${name}</span>
  </li>`

/**
 * Has no button, since the page launches the class by itself one second after drawing this.
 */
export const configuredView = ({ name }: SchoolClass) => html`
  <section class="notice configured" role="status">
    ${icon('tick')}
    <h1>Class ${name} is Configured</h1>
  </section>`
