import { html } from 'lit-html'
import { popup } from '../../ui/dialogs/popup'

/**
 * Browsers open windows and file choosers only within seconds of a touch. Where the app needed longer, the teacher touches
 * once more. False when the teacher would rather not.
 */
export async function requestUserGesture(title: string, text: string): Promise<boolean> {
  const answer = await popup({ title, content: html`<p>${text}</p>`, choices: { later: 'Back', now: 'Open' } })
  return answer === 'now'
}
