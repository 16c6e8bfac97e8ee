/*
 * Shows the contact details in two steps: first those of the settings, which can be read without
 * waiting, then those stored in the database, with the settings filling the gaps. The second step
 * runs again when a synchronisation completes, so details that arrive while the page is open
 * replace the ones on it.
 */
import { html } from 'lit-html'
import { ASCIIToString } from '../../../base/text/text'
import { resetNavigationState } from '../../../flows/account/resetNavigationState'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { plainMarkup } from '../../../ui/markup/markup'
import { icon } from '../../../ui/pictures/icons'
import { type ContactDetails, hasAnyDetail, readContactDetails, supportDetails } from '../contactDetails'
import { sheet } from '../sheet'
import './Contact.css'

page('Contact', {
  view: () => view(supportDetails()),
  async ready() {
    await resetNavigationState()
    await showContactDetails()
  },
  on: { syncCompleted: showContactDetails },
})

async function showContactDetails(): Promise<void> {
  draw(view(await readContactDetails()))
}

const view = (details: ContactDetails) =>
  sheet({
    title: 'Contact us',
    close: () => returnTo('Version'),
    content: hasAnyDetail(details) ? card(details) : undefined,
  })

/** The links reach the support that the settings name, whichever details are shown. */
function card({ Address, Email, PhoneNumber }: ContactDetails) {
  const support = supportDetails()
  const mail = support.Email || Email
  // Spaces are taken out for the `tel:` address only: "100 200" stays readable and dials 100200.
  const phone = support.PhoneNumber || PhoneNumber
  return html`
    <address class="card contact-details">
      ${Address && html`${icon('place')}<div>${plainMarkup(ASCIIToString(Address))}</div>`}
      ${Email && html`${icon('mail')}<p>Email: <a href="mailto:${mail}">${Email}</a></p>`}
      ${PhoneNumber && html`${icon('phone')}<p>24X7 Toll Free Support: <a href="tel:${phone?.replaceAll(' ', '')}">${PhoneNumber}</a></p>`}
    </address>`
}
