/*
 * Draws a woman with a headset and a speech bubble for the contact section; the headset comes
 * after her in the same group, so it lies on top and scales with her.
 */
import { svg } from 'lit-html'
import { SUN, womanInKurta } from './people'

/**
 * A shift of 40 and a scale of 1.6 bring her lower edge to 40 + 160 = 200, the bottom of the
 * picture. The bubble's dots are strokes of no length, visible through their round caps.
 */
export const support = svg`
  <svg class="picture" viewBox="0 0 320 200" aria-hidden="true">
    <circle cx="130" cy="110" r="88" fill=${SUN} opacity=".35" />
    <circle cx="130" cy="110" r="64" fill=${SUN} />
    <g transform="translate(50 40) scale(1.6)">
      ${womanInKurta}
      <path d="M29 44V36a21 23 0 0 1 42 0v8" fill="none" stroke="#fff" stroke-width="4" />
      <path d="M73 48c0 8-6 11-15 11" fill="none" stroke="#fff" stroke-width="2.5" stroke-linecap="round" />
      <rect x="24" y="37" width="9" height="14" rx="4" fill="var(--accent-mid)" />
      <rect x="67" y="37" width="9" height="14" rx="4" fill="var(--accent-mid)" />
    </g>
    <path d="M212 30h76a14 14 0 0 1 14 14v34a14 14 0 0 1-14 14h-52l-20 16V92h-4a14 14 0 0 1-14-14V44a14 14 0 0 1 14-14z" fill="#fff" />
    <path d="M228 61h0M250 61h0M272 61h0" stroke="var(--accent)" stroke-width="10" stroke-linecap="round" />
  </svg>`
