/*
 * Small labelled signs for a notification's origin and priority. They are pure templates: the same
 * input gives the same sign, and nothing is stored.
 */
import { html } from 'lit-html'
import { icon } from '../pictures/icons'
import './notificationSigns.css'

export const originLabel = (isSystem: boolean) => (isSystem ? 'System Generated' : 'User Generated')

/** Shows whether the system or a person sent a notification. */
export const originSign = (isSystem: boolean) =>
  html`<span class="origin-sign" ?data-system=${isSystem} role="img" aria-label=${originLabel(isSystem)}>${icon(isSystem ? 'bell' : 'person')}</span>`

/**
 * Only the exact text "High" sets the mark for styles; "high" would be shown without it.
 */
export const prioritySign = (priority: string) =>
  html`<span class="priority-sign" ?data-high=${priority === 'High'}>${icon('flag')}${priority}</span>`
