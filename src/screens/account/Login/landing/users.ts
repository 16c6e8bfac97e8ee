import { html } from 'lit-html'
import { everybody } from '../pictures/groups'
import './panels.css'
import { section } from './section'
import { users } from './texts'

const panel = ({ name, benefits }: (typeof users)[number], index: number) => html`
  <details name="users" ?open=${index === 0}>
    <summary>${name}</summary>
    <ul>${benefits.map(benefit => html`<li>${benefit}</li>`)}</ul>
  </details>`

/** The pictures lie on top of each other; the style sheet shows that of the open panel. */
export const usersSection = section({
  id: 'users',
  topic: 'EMPOWERING USERS FOR SUCCESS',
  headline: 'Made for teachers, good for all',
  subtitle: 'What changes when the lesson, the homework and the marks are in one place.',
  content: html`
    <div class="beside users">
      <div class="pictures">${users.map(({ picture }) => picture)}${everybody}</div>
      <div class="panels">${users.map(panel)}</div>
    </div>`,
})
