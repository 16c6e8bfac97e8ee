import { html, nothing } from 'lit-html'
import { popup } from '../ui/popup'

/**
 * Browsers open windows and file choosers only within seconds of a touch. Where the app had to wait for longer, the teacher
 * touches a button once more.
 */
export async function afterTouch<Answer>(title: string, open: () => Answer): Promise<Awaited<Answer> | undefined> {
  if (navigator.userActivation?.isActive === false) {
    const answer = await popup({ title, content: html`${nothing}`, choices: { cancel: 'Cancel', open: 'Open' } })
    if (answer === 'cancel') return
  }
  return await open()
}
