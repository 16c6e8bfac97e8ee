import { html } from 'lit-html'
import { openWindow, type WebPage } from '../plugin/webPages'
import { popup } from '../ui/popup'

/**
 * Opens a page of the web beside the app. Browsers allow it only just after a tap: where the way there took too long, the
 * teacher taps once more. False when the teacher would rather not.
 */
export async function openWebPage(page: WebPage): Promise<boolean> {
  if (await openWindow(page)) return true
  const answer = await popup({
    title: 'Ready to open',
    content: html`<p>It opens in a window of its own.</p>`,
    choices: { later: 'Back', now: 'Open' },
  })
  return answer === 'now' && openWindow(page)
}
