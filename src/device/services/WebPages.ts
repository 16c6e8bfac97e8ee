/*
 * Opens web pages in windows of their own, by address or by posting a form, and shows PDF
 * documents in the app's viewer after downloading them whole.
 */
import { webPageAddress } from '../../base/wire/serverAddress'
import type { Services } from '../../plugin/services'
import { fetchWithTimeouts } from '../network/fetchWithTimeouts'
import { requestUserGesture } from '../shell/userGesture'
import { showFile } from '../viewers/openFile'

export const WebPages: Services['WebPages'] = {
  // The device opens the window because its page keeps the user activation across screen changes.
  async open([{ address, form, isUntrusted }]) {
    const target = webPageAddress(address, isUntrusted)
    // Browsers block `window.open` without a recent user gesture and return null. The teacher is
    // then asked for a tap and the window is tried once more; a refusal or a second block makes
    // the answer `false`.
    const opened = window.open() ?? ((await requestUserGesture('Ready to open', 'It opens in a window of its own.')) ? window.open() : null)
    if (!opened) return false
    // The new window must not be able to reach the app.
    opened.opener = null
    if (form) post(opened.document, target, form)
    else opened.location.replace(target)
    return true
  },
  async showPdf([address, title]) {
    const chunks: BlobPart[] = []
    const reply = await fetchWithTimeouts(address, {}, new AbortController(), chunk => void chunks.push(chunk))
    if (!reply.ok) throw new Error(`The document was answered with status ${reply.status}.`)
    const file = new Blob(chunks, { type: 'application/pdf' })
    await showFile({ path: '', fileName: `${title}.pdf`, file }, title)
  },
}

function post(page: Document, address: string, values: Record<string, string>): void {
  // The form is created in the new window's document, so submitting it navigates that window and
  // leaves the app where it is.
  const form = page.createElement('form')
  form.method = 'post'
  form.action = address
  for (const [name, value] of Object.entries(values)) {
    const field = page.createElement('input')
    Object.assign(field, { type: 'hidden', name, value })
    form.append(field)
  }
  page.body.append(form)
  form.submit()
}
