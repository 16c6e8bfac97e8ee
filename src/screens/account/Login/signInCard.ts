import { html } from 'lit-html'
import { LOGIN_BUTTON_TEXT, LOGIN_USER_NAME_DEFAULT_TEXT } from '../../../base/messages'
import { icon } from '../../../ui/icons'

export interface SignInCard {
  isPasswordShown: boolean
  togglePassword(): void
  signIn(event: SubmitEvent): void
  navigateToForgotPassword(): void
}

export const signInCard = ({ isPasswordShown, togglePassword, signIn, navigateToForgotPassword }: SignInCard) => html`
  <form class="card" novalidate @submit=${signIn}>
    <h2>Login</h2>
    <label for="loginName">User name</label>
    <input id="loginName" name="username" placeholder=${LOGIN_USER_NAME_DEFAULT_TEXT} maxlength="100" autocomplete="username" autocapitalize="none"
      spellcheck="false" enterkeyhint="next" />
    <label for="password">Password</label>
    <div class="password">
      <input id="password" name="password" placeholder="Password" maxlength="100" autocomplete="current-password" enterkeyhint="go"
        type=${isPasswordShown ? 'text' : 'password'} />
      <button type="button" aria-label=${isPasswordShown ? 'Hide password' : 'Show password'} @click=${togglePassword}>
        ${icon(isPasswordShown ? 'eyeClosed' : 'eye')}
      </button>
    </div>
    <button type="button" class="link" @click=${navigateToForgotPassword}>Forgot Password?</button>
    <button class="main">${LOGIN_BUTTON_TEXT}</button>
  </form>`
