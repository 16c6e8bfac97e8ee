// Not used by the app.
import { html } from 'lit-html'
import { store } from '../../../base/store/store'
import { isHostName, reachableAddress } from '../../../base/wire/serverAddress'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { showAlert } from '../../../plugin/dialogs'
import { openWebPage } from '../../../plugin/webPages'
import { selector } from '../../../ui/forms/selector'

/**
 * `folder` is the part of the address on the school's server, and `name` is what the teacher sees.
 * The first entry is preselected.
 */
const standards = [
  { folder: 'STD5', name: 'V Std' },
  { folder: 'STD6', name: 'VI Std' },
  { folder: 'STD7', name: 'VII Std' },
  { folder: 'STD8', name: 'VIII Std' },
] as const

type Standard = (typeof standards)[number]

/**
 * Held by the module, not the page, so the choice is still there when the page is drawn again.
 */
let selected: Standard = standards[0]

page('gateway', { view })

function view() {
  return html`
    <div class="notice">
      <h1>What would you like to open?</h1>
      ${selector({ label: 'Standard', items: standards, selected, nameOf: ({ name }) => name, choose })}
      <button class="main" @click=${open}>Open ${selected.name}</button>
    </div>`
}

/**
 * The redraw is needed because the button's label carries the name of the chosen standard.
 */
function choose(standard: Standard): void {
  selected = standard
  draw(view())
}

async function open(): Promise<void> {
  const host = store.get('SERVICE_URL')
  if (!isHostName(host)) return showAlert('Please enter valid server name')
  const address = `https://${host}/VKR/${selected.folder}/subject1.html`
  if (await busy(() => exists(address))) await openWebPage({ address })
  else await showAlert('The Content not available in the server you have specified. Please try some other server.')
}

/**
 * A HEAD request gets the status without the content. A network failure or 60 seconds without a
 * reply counts as "not there", so `open` needs no error handling for this check.
 */
const exists = (address: string) =>
  fetch(reachableAddress(address), { method: 'HEAD', signal: AbortSignal.timeout(60_000) }).then(
    ({ ok }) => ok,
    () => false,
  )
