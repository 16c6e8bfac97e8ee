import { html, type TemplateResult } from 'lit-html'
import './PasswordChange.css'

interface FormCard {
  title: string
  /** Why the teacher is here. */
  reason: string
  /** For whom a password manager keeps the new password. */
  loginName?: string
  fields: TemplateResult
  button: string
  isBlocked?: boolean
  submit(): unknown
  cancel(): unknown
}

export function formCard({ title, reason, loginName, fields, button, isBlocked, submit, cancel }: FormCard) {
  const send = (event: SubmitEvent) => {
    event.preventDefault()
    submit()
  }
  return html`
    <form class="password-change fields" novalidate @submit=${send}>
      <h1>${title}</h1>
      <p>${reason}</p>
      ${loginName ? html`<input name="username" autocomplete="username" .value=${loginName} hidden readonly />` : ''}
      ${fields}
      <footer>
        <button type="button" @click=${cancel}>Cancel</button>
        <button class="main" ?disabled=${isBlocked}>${button}</button>
      </footer>
    </form>`
}
