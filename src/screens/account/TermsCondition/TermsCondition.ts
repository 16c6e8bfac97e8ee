import { html } from 'lit-html'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { reachableAddress } from '../../../base/wire/serverAddress'
import { xml } from '../../../base/wire/xml'
import { updateRecordToTable } from '../../../database/access'
import { continueAfterTerms } from '../../../flows/account/landing'
import { busy, showBusyMessage } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { redirect } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { networkCheck } from '../../../plugin/network'
import { setTermsURLToSharedPreferences } from '../../../plugin/storedValues'
import { toastedFailure } from '../../../plugin/toast'
import { openWebPage, showWebPdf } from '../../../plugin/webPages'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import './TermsCondition.css'

page('TermsCondition', {
  view,
  async ready() {
    await setTermsURLToSharedPreferences(termsAddress()).catch(error =>
      console.warn('The address of the terms could not be stored:', error),
    )
    await loadTerms()
  },
})

/** A frame cannot show a PDF on a phone, so that one has to be opened first. */
let terms: 'loading' | 'loaded' | 'unopenedPdf' | 'openedPdf' | 'failed' = 'loading'
let isRead = false

/** Checks that the terms are reachable before they can be accepted. A frame does not report a failed load. */
async function loadTerms(): Promise<void> {
  const address = termsAddress()
  if (!address) return
  const reply = await fetch(address, { mode: 'no-cors', signal: AbortSignal.timeout(TIMEOUT_MS) }).catch(() => undefined)
  // A cross-origin reply hides its status, and some hosts allow framing but not fetching.
  const isReachable = reply ? reply.ok || reply.type === 'opaque' : await networkCheck()
  if (!isReachable) terms = 'failed'
  else terms = isPdf(address, reply) ? 'unopenedPdf' : 'loaded'
  draw(view())
}

const isPdf = (address: string, reply?: Response) =>
  reply?.headers.get('Content-Type')?.startsWith('application/pdf') || new URL(address).pathname.toLowerCase().endsWith('.pdf')

const openPdf = () =>
  busy(async () => {
    const address = termsAddress()
    // Another host may let the browser show what the app may not fetch.
    const openElsewhere = async () => new URL(address).origin !== location.origin && openWebPage({ address })
    const isOpened = await showWebPdf(address, 'Terms and Conditions').then(() => true, openElsewhere)
    terms = isOpened ? 'openedPdf' : 'failed'
    draw(view())
  })

const TIMEOUT_MS = 10_000

function view() {
  return html`
    <section class="terms">
      <h1>Terms and Conditions</h1>
      <div>${termsView()}</div>
      <footer>
        <label>
          <input type="checkbox" ?disabled=${terms !== 'loaded' && terms !== 'openedPdf'} @change=${checkBoxClick} />
          I have read and accept the Terms and Conditions
        </label>
        <button @click=${closePopup}>Decline</button>
        <button class="main" ?disabled=${!isRead} @click=${acceprtTermsAndCondition}>Accept</button>
      </footer>
    </section>`
}

function termsView() {
  const address = termsAddress()
  if (!address) return html`<p>The terms cannot be shown, because their address is not safe. Please tell your school.</p>`
  if (terms === 'failed')
    return html`<p>The terms could not be loaded. Please check your connection.</p><button @click=${() => busy(loadTerms)}>Try again</button>`
  if (terms === 'unopenedPdf' || terms === 'openedPdf') return html`<button @click=${openPdf}>Open the Terms and Conditions</button>`
  // The frame is sandboxed, so that the page can reach neither the app nor the teacher's input.
  return terms === 'loaded' ? html`<iframe src=${address} sandbox title="Terms and Conditions"></iframe>` : ''
}

/** Returns the URL of the terms, or an empty text if it cannot be trusted. */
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
    showBusyMessage('Loading...')
    await sendTermsAndConditionAcceptedStatus()
    await updateRecordToTable('UserDetails', sql`IsTermsAndConditionsAccepted = 1`, sql`UserID = ${store.get('UserID')}`)
    store.set('isTermsAndConditionsAccepted', 1)
    await continueAfterTerms()
  })

async function sendTermsAndConditionAcceptedStatus(): Promise<void> {
  const acceptance = xml`<termsAndConditionsAcceptance userId="${store.get('UserID')}" isAccepted="1"/>`
  const request = xml`<termsAndConditionsAcceptances>${acceptance}</termsAndConditionsAcceptances>`
  await requireNetwork()
  const { statusCode } = await sendGeneralWebServiceRequest(request, { isZipRequired: 0 })
  if (statusCode !== 'S001') throw toastedFailure('Terms and Conditions acceptance failed')
}

const closePopup = () => redirect('Login')
