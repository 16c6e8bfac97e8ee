import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'
import './fields.css'

// The keyboard takes half of a phone's page away, and with it maybe the very field that it is for.
addEventListener('resize', () => document.activeElement?.closest('.fields') && document.activeElement.scrollIntoView({ block: 'nearest' }))

interface Field {
  /** Name in the form, and id on the page. */
  name: string
  label: string
  /** What stands in it at first. What the teacher types is the page's to read, and no redrawing changes it. */
  value?: string
  autocomplete: HTMLInputElement['autocomplete']
  placeholder?: string
  maxLength?: number
  isReadOnly?: boolean
  /** What the key at the place of Enter does. */
  enterKey?: 'next' | 'go'
  type?: 'text' | 'tel' | 'email'
  inputMode?: 'numeric'
  /** Runs whenever the text changes. */
  typed?: (event: InputEvent) => unknown
}

/** A line to write on. It stands in a form of the class "fields". */
export const textField = (field: Field) => html`
  <label for=${field.name}>${field.label}</label>
  <input id=${field.name} name=${field.name} type=${field.type ?? 'text'} .value=${field.value ?? ''} autocomplete=${field.autocomplete}
    placeholder=${field.placeholder ?? nothing} maxlength=${field.maxLength ?? nothing} inputmode=${field.inputMode ?? nothing}
    enterkeyhint=${field.enterKey ?? 'next'} autocapitalize=${field.autocomplete === 'username' ? 'none' : nothing} spellcheck="false"
    ?readonly=${field.isReadOnly} @input=${field.typed} />`

/** A password, which the teacher can read while typing it. One that stands there already, nobody can. */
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

/** What stands in a field now; empty where the page does not have it. */
export const fieldValue = (name: string) => (document.getElementById(name) as HTMLInputElement | null)?.value ?? ''

/** For a form whose entries the page itself sends: the browser would leave the page with them. */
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
