/*
 * Draws four decorative tile pictures, built once when the module loads and held as constant
 * lit-html fragments. They share one 48 by 48 frame that screen readers skip, and most colours
 * come from style sheet variables, so changing a variable recolours them.
 */
import { type SVGTemplateResult, svg } from 'lit-html'
import { SUN } from './people'

/**
 * The content has to be an svg fragment: shapes made with html would land outside the SVG
 * namespace and stay invisible.
 */
const tileIcon = (content: SVGTemplateResult) => svg`<svg class="tile-icon" viewBox="0 0 48 48" aria-hidden="true">${content}</svg>`

export const playIcon = tileIcon(svg`
  <rect x="5" y="9" width="38" height="27" rx="5" fill="var(--accent)" />
  <path d="M20 16l12 6.5-12 6.5z" fill=${SUN} />
  <path d="M16 41h16" stroke="var(--accent-mid)" stroke-width="4" stroke-linecap="round" />`)

export const pathsIcon = tileIcon(svg`
  <path d="M24 40V28M24 30C12 28 11 22 11 14M24 30c12-2 13-8 13-16M24 30V14" fill="none" stroke="var(--accent-mid)" stroke-width="4" stroke-linecap="round" />
  <circle cx="11" cy="12" r="6" fill="var(--accent)" /><circle cx="24" cy="12" r="6" fill=${SUN} /><circle cx="37" cy="12" r="6" fill="var(--accent)" />`)

/**
 * The bars rise from y 39 to 29, 20 and 10.
 */
export const barsIcon = tileIcon(svg`
  <path d="M11 39V29" stroke="var(--accent-mid)" stroke-width="9" stroke-linecap="round" />
  <path d="M24 39V20" stroke="var(--accent)" stroke-width="9" stroke-linecap="round" />
  <path d="M37 39V10" stroke=${SUN} stroke-width="9" stroke-linecap="round" />`)

export const pencilIcon = tileIcon(svg`
  <rect x="7" y="6" width="28" height="36" rx="5" fill="var(--accent-mid)" />
  <path d="M14 16h14M14 24h8" stroke="#fff" stroke-width="4" stroke-linecap="round" />
  <path d="M21 37l2-8 15-15 6 6-15 15z" fill="var(--accent)" /><path d="M21 37l2-8 6 6z" fill=${SUN} />`)
