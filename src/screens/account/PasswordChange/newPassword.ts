/*
 * Supplies the two fields for a new password and the checks on their values, where each check
 * holds the failing condition, its message and the name of the field concerned.
 */
import { html } from 'lit-html'
import type { Check } from '../../../flows/account/formChecks'
import { passwordField } from '../../../ui/forms/fields'

export const newPasswordFields = () => html`
  ${passwordField({ name: 'newPassword', label: 'New Password', maxLength: 20, autocomplete: 'new-password' })}
  <p class="hint">At least 6 characters</p>
  ${passwordField({ name: 'confirmPassword', label: 'Confirm Password', maxLength: 20, autocomplete: 'new-password', enterKey: 'go' })}`

const TOO_SHORT = 'Password should have at least 6 characters'

/**
 * The order runs from blank to mismatch, and several conditions can hold at once: "abc" with an
 * empty confirmation meets the third, fourth, fifth and seventh. With the default current of '',
 * the comparison with the current password can only hold for an empty one, which the first two
 * entries already cover.
 */
export const newPasswordChecks = (password: string, confirmed: string, current = ''): Check[] => [
  [!password && !confirmed, 'New Password and Confirm password cannot be blank', 'newPassword'],
  [!password, 'New Password cannot be blank', 'newPassword'],
  [password.length < 6, TOO_SHORT, 'newPassword'],
  [!confirmed, 'Confirm Password cannot be blank', 'confirmPassword'],
  [confirmed.length < 6, TOO_SHORT, 'confirmPassword'],
  [password === current, 'New password should not be same as Current password', 'newPassword'],
  [password !== confirmed, 'The New password and Confirm password fields do not match', 'confirmPassword'],
]
