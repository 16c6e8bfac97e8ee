import { html, nothing, type TemplateResult } from 'lit-html'
import { icon } from '../pictures/icons'
import './subPage.css'

interface SubPage {
  title: string | TemplateResult
  /** A line below the title, such as the class or the subject. */
  subtitle?: string
  /** Leave it out on a page that is left through the menu only. */
  back?(): unknown
  /** Shows a cross at the end of the heading row, for a page that is closed instead of left by an arrow. */
  close?(): unknown
  /** Buttons at the end of the heading row; for icons, use the class `picture-button`. */
  actions?: unknown
  /** Tabs and pickers: stacked on a phone, side by side on a tablet. */
  controls?: unknown
  content: unknown
}

/** The layout of every page below the dashboard: heading with a back control, controls, content. The page can be left while it waits. */
export const subPage = ({ title, subtitle, back, close, actions, controls, content }: SubPage) => html`
  <div class="sub-page">
    <div class="page-heading">
      ${back ? backButton(back) : nothing}
      <hgroup><h1>${title}</h1>${subtitle ? html`<p>${subtitle}</p>` : nothing}</hgroup>
      ${actions}
      ${close ? html`<button class="picture-button way-out" aria-label="Close" @click=${() => close()}>${icon('close')}</button>` : nothing}
    </div>
    <div class="page-controls">${controls}</div>
    ${content}
  </div>`

const backButton = (back: () => unknown) => html`
  <button class="picture-button back way-out" aria-label="Back" @click=${() => back()}>${icon('back')}</button>`

/** A title with a small label above it, such as "Chapter:". */
export const labelledTitle = (label: string, name: string) => html`<span class="title-label">${label}</span> ${name}`
