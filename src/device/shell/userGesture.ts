import { html } from 'lit-html'
import { popup } from '../../ui/dialogs/popup'

/**
 * Asks for another tap and returns false if the teacher declines. Browsers open windows and file choosers only within
 * seconds of a user gesture.
 */
export async function requestUserGesture(title: string, text: string): Promise<boolean> {
  const answer = await popup({ title, content: html`<p>${text}</p>`, choices: { later: 'Back', now: 'Open' } })
  return answer === 'now'
}
