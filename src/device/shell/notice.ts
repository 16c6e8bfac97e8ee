import { render } from 'lit-html'
import { notice } from '../../ui/notices/notice'

interface Notice {
  title: string
  text: string
  button: string
}

/** Ends the notice in `index.html`, which appears if the start takes long. */
export const endStartDelay = () => document.getElementById('start-delayed')?.remove()

/** Ends the logo in `index.html`, which stands in for pages that are not drawn yet. */
export const endStartLogo = () => document.getElementById('start-logo')?.remove()

/** Replaces the whole app with a notice whose button reloads it. */
export function showNotice({ title, text, button }: Notice): void {
  endStartDelay()
  endStartLogo()
  for (const frame of document.querySelectorAll('iframe.screen, iframe.spare')) frame.remove()
  render(notice({ title, text, actions: { [button]: () => location.reload() } }), document.body)
}

export function showStartFailure(error: unknown): void {
  console.error('The app cannot start:', error)
  showNotice({ title: 'The app cannot start', text: error instanceof Error ? error.message : String(error), button: 'Try again' })
}
