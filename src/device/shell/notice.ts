import { render } from 'lit-html'
import { isDatabaseUnreadable } from '../../base/sql/databaseAnswer'
import { notice } from '../../ui/notices/notice'

interface Notice {
  title: string
  text: string
  /** Starts the app again. Left out where that cannot help. */
  button?: string
}

/** Ends the notice in `index.html`, which appears if the start takes long. */
export const endStartDelay = () => document.getElementById('start-delayed')?.remove()

/** Ends the logo in `index.html`, which stands in for pages that are not drawn yet. */
export const endStartLogo = () => document.getElementById('start-logo')?.remove()

/** Replaces the whole app with a notice. */
export function showNotice({ title, text, button }: Notice): void {
  endStartDelay()
  endStartLogo()
  for (const frame of document.querySelectorAll('iframe.screen, iframe.spare')) frame.remove()
  render(notice({ title, text, actions: button ? { [button]: () => location.reload() } : {} }), document.body)
}

export function showStartFailure(error: unknown): void {
  console.error('The app cannot start:', error)
  const text = error instanceof Error ? error.message : String(error)
  const canTryAgain = !(error instanceof LastingFailure || isDatabaseUnreadable(error))
  showNotice({ title: 'The app cannot start', text, button: canTryAgain ? 'Try again' : undefined })
}

/** Thrown for a reason that another start does not remove. */
export class LastingFailure extends Error {
  override name = 'LastingFailure'
}
