/*
 * Draws the sign-in form and passes its two actions to the callbacks it is given, keeping no state
 * of its own.
 */
import { html } from 'lit-html'
import { LOGIN_BUTTON_TEXT, LOGIN_USER_NAME_DEFAULT_TEXT } from '../../../base/text/messages'
import { onSubmit, passwordField, textField } from '../../../ui/forms/fields'

export interface SignInCard {
  signIn(): unknown
  navigateToForgotPassword(): unknown
}

/**
 * With novalidate the browser's own checks cannot block a submission. The link needs
 * type="button", because a button inside a form submits it by default, which the main button
 * relies on.
 */
export const signInCard = ({ signIn, navigateToForgotPassword }: SignInCard) => html`
  <form class="card sign-in fields" novalidate @submit=${onSubmit(signIn)}>
    <h2>Login</h2>
    ${textField({
      name: 'loginName',
      label: 'User name',
      placeholder: LOGIN_USER_NAME_DEFAULT_TEXT,
      maxLength: 100,
      autocomplete: 'username',
    })}
    ${passwordField({
      name: 'password',
      label: 'Password',
      placeholder: 'Password',
      maxLength: 100,
      autocomplete: 'current-password',
      enterKey: 'go',
    })}
    <button type="button" class="link" @click=${navigateToForgotPassword}>Forgot Password?</button>
    <button class="main">${LOGIN_BUTTON_TEXT}</button>
  </form>`
