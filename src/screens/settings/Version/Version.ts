/*
 * Draws the settings menu, from which the help, the policies, the contact and the About page open.
 * The menu is drawn first with the support contacts of the settings and once more when the
 * database has answered, because the "Contact us" entry depends on there being at least one
 * detail.
 */
import { html, nothing } from 'lit-html'
import { readSettings } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { resetNavigationState } from '../../../flows/account/resetNavigationState'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirectToHelp } from '../../../frame/navigation/help'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { openWebPage } from '../../../plugin/webPages'
import { type IconName, icon } from '../../../ui/pictures/icons'
import { type ContactDetails, hasAnyDetail, readContactDetails, supportDetails } from '../contactDetails'
import { sheet } from '../sheet'
import './Version.css'

/**
 * Read once when the module loads, unlike the support contacts, which are read at each drawing.
 */
const { privacyPolicy, legalPolicy } = readSettings()

page('Version', {
  view: () => view(supportDetails()),
  async ready() {
    await resetNavigationState()
    draw(view(await readContactDetails()))
  },
})

function view(contact: ContactDetails) {
  return sheet({
    title: 'Settings',
    // The key is read at the tap, not at the drawing, so the sheet closes to the page that is
    // stored by then.
    close: () => returnTo(store.get('currentPage')),
    content: html`
      <nav class="card">
        ${entry('question', 'Help', redirectToHelp, 'outside')}
        ${privacyPolicy && onTheWeb('shield', 'Privacy Policy', privacyPolicy)}
        ${legalPolicy && onTheWeb('document', 'Legal', legalPolicy)}
        ${hasAnyDetail(contact) ? entry('speech', 'Contact us', () => redirect('Contact')) : nothing}
        ${entry('information', 'About', () => redirect('About'))}
      </nav>`,
  })
}

const entry = (picture: IconName, label: string, open: () => unknown, end: IconName = 'next') =>
  html`<button @click=${open}>${icon(picture)}<span>${label}</span>${icon(end)}</button>`

const onTheWeb = (picture: IconName, label: string, address: string) => entry(picture, label, () => openOnTheWeb(address), 'outside')

async function openOnTheWeb(address: string): Promise<void> {
  // The page opens only after this has resolved; a rejection here skips the opening.
  await requireNetwork()
  await openWebPage({ address })
}
