import { html, nothing, type TemplateResult } from 'lit-html'
import { backButton, closeButton } from './wayOut'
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
      ${close ? closeButton(close) : nothing}
    </div>
    <div class="page-controls">${controls}</div>
    ${content}
  </div>`

/** A title with a small label above it, such as "Chapter:". */
export const labelledTitle = (label: string, name: string) => html`<span class="title-label">${label}</span> ${name}`
