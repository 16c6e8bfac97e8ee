import { html } from 'lit-html'
import { support } from '../../../../base/settings/support'
import { support as picture } from '../pictures/support'
import './contact.css'
import { section } from './section'

const line = ({ region, phone, hours }: (typeof support.lines)[number]) => html`
  <p>
    <strong>${region}</strong><br />
    <a href="tel:${phone.replaceAll(' ', '')}">${phone}</a><br />
    ${hours}
  </p>`

export const contactSection = section({
  id: 'contact',
  topic: 'CONTACT US',
  headline: 'Contact Our Support Team',
  subtitle: 'Say what you did and what you saw. A picture of the screen helps.',
  content: html`
    <div class="beside">
      ${picture}
      <address class="card contact">
        <h3>Contact Support Team</h3>
        <p>${support.address.map(part => html`${part}<br />`)}</p>
        <p><a href="mailto:${support.email}">${support.email}</a></p>
        ${support.lines.map(line)}
      </address>
    </div>`,
})
