import { html, type TemplateResult } from 'lit-html'
import { onSubmit } from '../../../ui/forms/fields'
import { wayOut } from '../../../ui/layout/wayOut'
import './PasswordChange.css'

interface FormCard {
  title: string
  /** Explains why the form is shown. */
  reason: string
  /** The user name under which a password manager saves the new password. */
  loginName?: string
  fields: TemplateResult
  button: string
  submit(): unknown
  cancel(): unknown
}

export const formCard = ({ title, reason, loginName, fields, button, submit, cancel }: FormCard) => html`
  <form class="password-change fields" novalidate @submit=${onSubmit(submit)}>
    <h1>${title}</h1>
    <p>${reason}</p>
    ${loginName ? html`<input name="username" autocomplete="username" .value=${loginName} hidden readonly />` : ''}
    ${fields}
    <footer>
      ${wayOut('Cancel', cancel)}
      <button class="main">${button}</button>
    </footer>
  </form>`
