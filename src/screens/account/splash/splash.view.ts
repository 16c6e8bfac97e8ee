/*
 * Draws the start screen from one optional handler: without it a motto stands below the name, with
 * it a button that calls it. The elements for time, weekday and date are empty in the template and
 * are filled from outside by their ids.
 */
import { html, svg } from 'lit-html'
import { logo } from '../../../ui/pictures/logo'
import './splash.css'

interface Props {
  /** Set when the start has failed. */
  retry?: () => unknown
}

/** The start screen: the logo, with the school's time below it. */
export const splashView = ({ retry }: Props = {}) => html`
  <div class="splash">
    <header>
      ${logo}
      <h1>Morning Bell</h1>
      ${retry ? html`<button class="main" @click=${retry}>Try again</button>` : html`<p>Ready when the bell rings</p>`}
    </header>
    <footer>
      ${sunrise}
      <strong id="headerTime"></strong>
      <span><span id="headerWeekDay"></span> <span id="headerDate"></span></span>
    </footer>
  </div>`

/**
 * "slice" scales the picture until it covers its box, and YMin keeps the top edge, so a wide box
 * loses the bottom. The hills come after the circles and so hide the lower part of the sun.
 */
const sunrise = svg`
  <svg viewBox="0 0 400 240" preserveAspectRatio="xMidYMin slice" aria-hidden="true">
    <circle cx="268" cy="104" r="88" fill="#ffd166" opacity="0.25" />
    <circle cx="268" cy="104" r="58" fill="#ffd166" />
    <path d="M-400 999V92c220 20 330-22 460-18s190 62 330 44 210-60 410-30v911z" fill="var(--accent-soft)" />
    <path d="M-400 999V186c240-44 420-34 560-20s400 30 640-14v847z" fill="var(--accent)" opacity="0.14" />
  </svg>`
