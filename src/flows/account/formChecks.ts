import { showAlert } from '../../plugin/dialogs'

/** Something that may have to be corrected in a form: whether it has to, what to tell, and the id of the field. */
export type Check = readonly [isWrong: boolean, message: string, field: string]

/** Tells the first thing that is wrong, and leads the teacher to it. */
export async function validateForm(checks: readonly Check[], tell: (message: string) => unknown = showAlert): Promise<boolean> {
  const wrong = checks.find(([isWrong]) => isWrong)
  if (!wrong) return true
  const [, message, field] = wrong
  await tell(message)
  document.getElementById(field)?.focus()
  return false
}

/**
 * Takes out of a field what it may not hold, as soon as it is typed or pasted, and says so. Signs that the school itself
 * has written there may stay: they belong to a name.
 */
export const inputFilter =
  (forbidden: RegExp, message: string, written = '') =>
  async ({ target }: Event): Promise<void> => {
    const field = target as HTMLInputElement | HTMLTextAreaElement
    const allowed = field.value.replace(forbidden, sign => (written.includes(sign) ? sign : ''))
    if (allowed === field.value) return
    field.value = allowed
    await showAlert(message)
    field.focus()
  }
