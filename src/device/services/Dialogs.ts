/*
 * Shows the message boxes of the pages as popups of the app. Both kinds go through `ask`, and
 * `confirm` turns its answer into a number.
 */
import { html } from 'lit-html'
import type { Services } from '../../plugin/services'
import { popup } from '../../ui/dialogs/popup'
import { focusScreen } from '../shell/screenFrames'

async function ask(message: string, title: string, buttons: readonly string[]): Promise<string> {
  // Buttons count from 1: `['Yes', 'No']` becomes `{ 1: 'Yes', 2: 'No' }`, so choosing "No" makes
  // `confirm` return 2.
  const choices = Object.fromEntries(buttons.map((label, index) => [index + 1, label]))
  const answer = await popup({ title, content: html`<p>${message}</p>`, choices })
  // The popup had the keyboard focus, so it goes back to the page.
  focusScreen()
  return answer
}

export const Dialogs: Services['Dialogs'] = {
  async alert([message, title, button]) {
    await ask(message, title, [button])
  },
  confirm: async ([message, title, buttons]) => Number(await ask(message, title, buttons)),
}
