import { showAlert } from '../../plugin/dialogs'

/** One validation rule of a form: whether it failed, its message, and the id of the field. */
export type Check = readonly [isWrong: boolean, message: string, field: string]

/** Returns whether all checks pass. Otherwise shows the first failure's message and focuses its field. */
export async function validateForm(checks: readonly Check[], notify: (message: string) => unknown = showAlert): Promise<boolean> {
  const wrong = checks.find(([isWrong]) => isWrong)
  if (!wrong) return true
  const [, message, field] = wrong
  await notify(message)
  document.getElementById(field)?.focus()
  return false
}

/**
 * Returns an input handler that removes forbidden characters and shows an alert. Characters in `existingText`, the value
 * that the school stored, are allowed.
 */
export const inputFilter =
  (forbidden: RegExp, message: string, existingText = '') =>
  async ({ target }: Event): Promise<void> => {
    const field = target as HTMLInputElement | HTMLTextAreaElement
    const allowedIn = (text: string) => text.replace(forbidden, character => (existingText.includes(character) ? character : ''))
    const { value, selectionEnd } = field
    const allowed = allowedIn(value)
    if (allowed === value) return
    field.value = allowed
    // Keeps the caret where the teacher was typing. Fields of some types, such as "email", tell none and let none be set.
    if (selectionEnd !== null) {
      const caret = allowedIn(value.slice(0, selectionEnd)).length
      field.setSelectionRange(caret, caret)
    }
    await showAlert(message)
    field.focus()
  }
