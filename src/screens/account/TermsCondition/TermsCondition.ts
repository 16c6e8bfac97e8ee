import { html } from 'lit-html'
import { reachableAddress } from '../../../base/serverAddress'
import { sql } from '../../../base/sql'
import { store } from '../../../base/store'
import { xml } from '../../../base/xml'
import { updateRecordToTable } from '../../../database/access'
import { goOnAfterTerms } from '../../../flows/account/landing'
import { busy, tellWhileBusy } from '../../../frame/busy'
import { redirect } from '../../../frame/navigation'
import { needNetwork } from '../../../frame/needNetwork'
import { draw, page } from '../../../frame/page'
import { setTermsURLToSharedPreferences } from '../../../plugin/storedValues'
import { told } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import './TermsCondition.css'

page('TermsCondition', {
  view,
  async ready() {
    await setTermsURLToSharedPreferences(termsAddress()).catch(error => console.warn('The device did not take the terms:', error))
  },
})

let isRead = false

function view() {
  const address = termsAddress()
  return html`
    <section class="terms">
      <h1>Terms and Conditions</h1>
      ${
        address
          ? // Shut off from everything: whatever that page holds, it reaches neither the app nor what the teacher types.
            html`<iframe src=${address} sandbox title="Terms and Conditions"></iframe>`
          : html`<p class="missing">The terms cannot be shown, because their address is not safe. Please tell your school.</p>`
      }
      <footer>
        <label>
          <input type="checkbox" ?disabled=${!address} @change=${checkBoxClick} />
          I have read and accept the Terms and Conditions
        </label>
        <button @click=${closePopup}>Decline</button>
        <button class="main" ?disabled=${!isRead} @click=${acceprtTermsAndCondition}>Accept</button>
      </footer>
    </section>`
}

/** Where the terms are to be read; empty when nobody could vouch for what comes from there. */
function termsAddress(): string {
  const address = store.get('termsAndConditionsText').trim()
  return /^https:/i.test(address) && URL.canParse(address) ? reachableAddress(address) : ''
}

function checkBoxClick({ target }: Event): void {
  isRead = (target as HTMLInputElement).checked
  draw(view())
}

const acceprtTermsAndCondition = () =>
  busy(async () => {
    tellWhileBusy('Loading...')
    await sendTermsAndConditionAcceptedStatus()
    await updateRecordToTable('UserDetails', sql`IsTermsAndConditionsAccepted = 1`, sql`UserID = ${store.get('UserID')}`)
    store.set('isTermsAndConditionsAccepted', 1)
    await goOnAfterTerms()
  })

async function sendTermsAndConditionAcceptedStatus(): Promise<void> {
  const acceptance = xml`<termsAndConditionsAcceptance userId="${store.get('UserID')}" isAccepted="1"/>`
  const request = xml`<termsAndConditionsAcceptances>${acceptance}</termsAndConditionsAcceptances>`
  await needNetwork()
  const { statusCode } = await sendGeneralWebServiceRequest(request, { isZipRequired: 0 })
  if (statusCode !== 'S001') throw told('Terms and Conditions acceptance failed')
}

const closePopup = () => redirect('Login')
