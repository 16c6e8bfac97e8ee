/*
 * Draws resources as a list, each with an optional picture and its buttons, or nothing at all when
 * there are no rows. A control without `run` is drawn disabled rather than left out. A button's
 * accessible name joins its label and the resource's name, so that equal labels in different rows
 * can be told apart.
 */
import { html, nothing } from 'lit-html'
import { icon } from '../pictures/icons'
import type { CardAction } from '../resources/resourceCard'
import { type ResourceIconName, resourceIcon } from '../resources/resourceIcons'
import './resourceRows.css'

export interface RowControl extends CardAction {
  /** What the tap does, where the label does not say it. */
  hint?: string
}

export interface ResourceRow {
  name: string
  icon?: ResourceIconName
  controls: readonly RowControl[]
}

/** The resources of a stage, each with its controls. */
export const resourceRows = (rows: readonly ResourceRow[]) =>
  rows.length ? html`<ul class="resource-rows" aria-label="Resources">${rows.map(resourceRow)}</ul>` : nothing

const resourceRow = ({ name, icon: picture, controls }: ResourceRow) => html`
  <li>
    ${picture ? resourceIcon(picture) : nothing}
    <span class="name">${name}</span>
    ${controls.map(
      ({ label, icon: sign, hint, run }) =>
        html`<button aria-label="${label} ${name}" title=${hint ?? nothing} ?disabled=${!run} @click=${() => run?.()}>${icon(sign)}${label}</button>`,
    )}
  </li>`
