import { ShownFailure } from '../base/failure'
import { native } from './bridge'

interface Dialogs {
  alert(args: [message: string, title: string, button: string]): Promise<void>
  /** Returns the 1-based index of the chosen button. */
  confirm(args: [message: string, title: string, buttons: readonly string[]]): Promise<number>
}

declare module './services' {
  interface Services {
    Dialogs: Dialogs
  }
}

/** Marks the page while the teacher reads. Work that waits for her shows no sign then. */
async function whileAsking<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const page = document.documentElement
  const returnFocus = rememberFocus()
  page.toggleAttribute('data-asking', true)
  try {
    return await ask()
  } finally {
    page.toggleAttribute('data-asking', false)
    returnFocus()
  }
}

/** Dialogs take the focus from the page. Returns a function that gives it back, unless the page has moved it meanwhile. */
function rememberFocus(): () => void {
  const focused = document.activeElement as HTMLInputElement
  const { selectionStart, selectionEnd } = focused
  return () => {
    if (document.activeElement !== document.body) return
    focused.focus({ preventScroll: true })
    // A marks field selects its text when it gets the focus, and the next digit would replace that.
    if (typeof selectionStart === 'number') focused.setSelectionRange(selectionStart, selectionEnd)
  }
}

/** Shows an alert and resolves when the teacher dismisses it. */
export const showAlert = (message: string) => whileAsking(() => native('Dialogs', 'alert', [message, 'Alert', 'OK']))

/** Shows an alert, then returns a `ShownFailure` for the caller to throw. */
export async function alertedFailure(message: string): Promise<ShownFailure> {
  await showAlert(message)
  return new ShownFailure(message)
}

/** Shows a confirmation dialog and returns true if the teacher agrees. */
export const askToConfirm = async (question: string, { title = 'Confirm', no = 'Cancel', yes = 'OK' } = {}) =>
  (await whileAsking(() => native('Dialogs', 'confirm', [question, title, [no, yes]]))) === 2
