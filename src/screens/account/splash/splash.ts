import { html } from 'lit-html'
import { draw, page } from '../../../frame/page'
import { initServerTime } from '../../../frame/serverClock'
import { logo } from '../../../ui/logo'
import { fetchServerTime } from '../../../webservice/serverTime'
import './splash.css'

page('splash', {
  view: () => splashView('Asking the school for its time …'),
  ready: showSchoolTime,
})

async function showSchoolTime(): Promise<void> {
  try {
    initServerTime(await fetchServerTime())
    draw(splashView('The clock of your school'))
  } catch {
    draw(splashView('Your school cannot be reached right now. What is on this device works all the same.'))
  }
}

const splashView = (note: string) => html`
  <div class="splash">
    ${logo}
    <h1>Morning Bell</h1>
    <p class="clock">
      <strong id="headerTime"></strong>
      <span><span id="headerWeekDay"></span> <span id="headerDate"></span></span>
    </p>
    <p class="note" role="status">${note}</p>
  </div>`
