import { html, type TemplateResult } from 'lit-html'
import { icon } from '../pictures/icons'
import { informationPopup } from './informationPopup'
import './legendPopup.css'

type Legend = readonly { sign: TemplateResult; label: string }[]

/** The information button of a page's heading, which explains the signs of its list. */
export const legendButton = (legend: Legend) =>
  html`<button class="picture-button" aria-label="Legend" @click=${() => openLegend(legend)}>${icon('information')}</button>`

const openLegend = (legend: Legend) =>
  informationPopup('Legend', html`<ul class="legend-entries">${legend.map(({ sign, label }) => html`<li>${sign}${label}</li>`)}</ul>`)
