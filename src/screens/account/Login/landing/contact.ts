/*
 * Shows how to reach the school's support, next to a picture. The caller decides whether the
 * section appears at all; here each missing detail just leaves out its own paragraph, since an
 * empty string renders as nothing and an empty list gives no lines.
 */
import { html } from 'lit-html'
import type { Settings, SupportLine } from '../../../../base/settings/settings'
import { support as picture } from '../pictures/support'
import './contact.css'
import { section } from './section'

type Support = Pick<Settings, 'supportAddress' | 'supportEmail' | 'supportLines'>

/**
 * Blanks are removed for the link only: "100 200" is shown as it is and dialled as 100200.
 */
const line = ({ region, phone, hours }: SupportLine) => html`
  <p>
    <strong>${region}</strong><br />
    <a href="tel:${phone.replaceAll(' ', '')}">${phone}</a><br />
    ${hours}
  </p>`

export const contactSection = ({ supportAddress, supportEmail, supportLines }: Support) =>
  section({
    id: 'contact',
    topic: 'CONTACT US',
    headline: 'Contact Our Support Team',
    subtitle: 'Say what you did and what you saw. A picture of the screen helps.',
    content: html`
      <div class="beside">
        ${picture}
        <address class="card contact">
          <h3>Contact Support Team</h3>
          ${supportAddress && html`<p class="postal-address">${supportAddress}</p>`}
          ${supportEmail && html`<p><a href="mailto:${supportEmail}">${supportEmail}</a></p>`}
          ${supportLines.map(line)}
        </address>
      </div>`,
  })
