import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'
import './fields.css'

// Scrolls the focused field into view when the on-screen keyboard shrinks the page.
addEventListener('resize', () => document.activeElement?.closest('.fields') && document.activeElement.scrollIntoView({ block: 'nearest' }))

interface Field {
  /** Name in the form, and id on the page. */
  name: string
  label: string
  /** Initial value. Read the current one with `fieldValue`; redrawing keeps what the teacher typed. */
  value?: string
  autocomplete: HTMLInputElement['autocomplete']
  placeholder?: string
  maxLength?: number
  isReadOnly?: boolean
  /** Label of the on-screen keyboard's Enter key. */
  enterKey?: 'next' | 'go'
  type?: 'text' | 'tel' | 'email'
  inputMode?: 'numeric'
  /** Runs whenever the text changes. */
  typed?: (event: InputEvent) => unknown
}

/** A labelled single-line input, for use in a form with the class "fields". */
export const textField = (field: Field) => html`
  <label for=${field.name}>${field.label}</label>
  <input id=${field.name} name=${field.name} type=${field.type ?? 'text'} .value=${field.value ?? ''} autocomplete=${field.autocomplete}
    placeholder=${field.placeholder ?? nothing} maxlength=${field.maxLength ?? nothing} inputmode=${field.inputMode ?? nothing}
    enterkeyhint=${field.enterKey ?? 'next'} autocapitalize=${field.autocomplete === 'username' ? 'none' : nothing} spellcheck="false"
    ?readonly=${field.isReadOnly} @input=${field.typed} />`

/** A labelled password input with a show/hide button, which is omitted when read-only. */
export const passwordField = (field: Omit<Field, 'type' | 'inputMode'>) => html`
  <label for=${field.name}>${field.label}</label>
  <div class="password">
    <input id=${field.name} name=${field.name} type="password" .value=${field.value ?? ''} autocomplete=${field.autocomplete}
      placeholder=${field.placeholder ?? nothing} maxlength=${field.maxLength ?? nothing} enterkeyhint=${field.enterKey ?? 'next'}
      autocapitalize="none" spellcheck="false" ?readonly=${field.isReadOnly} @input=${field.typed} />
    ${
      field.isReadOnly
        ? ''
        : html`
            <button type="button" class="picture-button" aria-label="Show ${field.label.toLowerCase()}" @click=${showOrHide}>
              ${icon('eye')}${icon('eyeClosed')}
            </button>`
    }
  </div>`

/** Returns a field's current value, or "" if the page has no such field. */
export const fieldValue = (name: string) => (document.getElementById(name) as HTMLInputElement | null)?.value ?? ''

/** Wraps a submit handler to prevent the browser's own form submission. */
export const onSubmit = (send: () => unknown) => (event: SubmitEvent) => {
  event.preventDefault()
  return send()
}

function showOrHide({ currentTarget }: Event): void {
  const button = currentTarget as HTMLButtonElement
  const input = button.previousElementSibling as HTMLInputElement
  const isShown = input.type === 'text'
  input.type = isShown ? 'password' : 'text'
  button.ariaLabel = (button.ariaLabel ?? '').replace(/^\w+/, isShown ? 'Show' : 'Hide')
}
