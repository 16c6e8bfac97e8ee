import { html } from 'lit-html'
import type { Row } from '../../../base/schema/schema'
import { support } from '../../../base/settings/support'
import { sql } from '../../../base/sql/sql'
import { ASCIIToString } from '../../../base/text/text'
import { selectRecords } from '../../../database/access'
import { resetNavigationState } from '../../../flows/account/resetNavigationState'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { plainMarkup } from '../../../ui/markup/markup'
import { icon } from '../../../ui/pictures/icons'
import { sheet } from '../sheet'
import './Contact.css'

type ContactDetails = Row<'ContactsDetails'>

const ownDetails: ContactDetails = { Address: support.address.join('<br>'), Email: support.email, PhoneNumber: support.tollFreePhone }

page('Contact', {
  view: () => view(ownDetails),
  async ready() {
    await resetNavigationState()
    await showContactDetails()
  },
  on: { syncCompleted: showContactDetails },
})

/** Shows the contact details from the school's settings, or else the built-in ones. */
async function showContactDetails(): Promise<void> {
  const [details] = await selectRecords<ContactDetails>(sql`select Address, Email, PhoneNumber from ContactsDetails order by rowid limit 1`)
  if (details) draw(view(details))
}

/** The mail and phone links always go to the app's support, whichever details are shown. */
const view = ({ Address, Email, PhoneNumber }: ContactDetails) =>
  sheet({
    title: 'Contact us',
    close: () => returnTo('Version'),
    content: html`
      <address class="card contact-details">
        ${icon('place')}
        <div>${plainMarkup(ASCIIToString(Address))}</div>
        ${icon('mail')}
        <p>Email: <a href="mailto:${support.email}">${Email}</a></p>
        ${icon('phone')}
        <p>24X7 Toll Free Support: <a href="tel:${support.tollFreePhone.replaceAll(' ', '')}">${PhoneNumber}</a></p>
      </address>`,
  })
