import { html } from 'lit-html'
import './workFacts.css'

/** Labelled values in one line, such as the dates of a schedule. Empty ones are left out. */
export const workFacts = (facts: Record<string, string>) => html`
  <dl class="work-facts">
    ${Object.entries(facts)
      .filter(([, value]) => value)
      .map(([label, value]) => html`<div><dt>${label} :</dt> <dd>${value}</dd></div>`)}
  </dl>`
