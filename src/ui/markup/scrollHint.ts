import { html } from 'lit-html'
import './scrollHint.css'

/** Says that there is more to see beside the shown part. Appears only while the content is wider than the space for it. */
export const scrollHint = (content: 'picture' | 'table', width: number) =>
  html`<div class="scroll-hint" style="--content-width: ${width}px" aria-hidden="true"><p>Move the ${content} sideways to see all of it.</p></div>`
