import { webPageAddress } from '../../base/wire/serverAddress'
import type { Services } from '../../plugin/services'
import { requestUserGesture } from '../shell/userGesture'

export const WebPages: Services['WebPages'] = {
  // By the device, since its page remembers the teacher's last touch, also when the screen has changed since.
  async open([{ address, form }]) {
    const target = webPageAddress(address)
    const opened = window.open() ?? ((await requestUserGesture('Ready to open', 'It opens in a window of its own.')) ? window.open() : null)
    if (!opened) return false
    // What shows there is not to reach back into the app.
    opened.opener = null
    if (form) post(opened.document, target, form)
    else opened.location.replace(target)
    return true
  },
}

function post(page: Document, address: string, values: Record<string, string>): void {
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
