import { svg } from 'lit-html'
import { SUN } from './people'

/** A swinging bell with speech bubbles, animated by the style sheet. */
export const voices = svg`
  <svg class="picture voices" viewBox="0 0 320 170" aria-hidden="true">
    <circle cx="160" cy="92" r="74" fill=${SUN} opacity=".35" />
    <g class="bell">
      <path d="M160 34c-21 0-32 16-32 36v22l-10 14v6h84v-6l-10-14V70c0-20-11-36-32-36z" fill="var(--accent)" />
      <path d="M147 118a13 13 0 0 0 26 0zM151 33a9 9 0 0 1 18 0z" fill=${SUN} />
    </g>
    <g class="voice">
      <path d="M24 30h66a12 12 0 0 1 12 12v26a12 12 0 0 1-12 12H50L34 94V80H24a12 12 0 0 1-12-12V42a12 12 0 0 1 12-12z" fill="#fff" />
      <path d="M30 48h52M30 62h32" stroke="var(--accent-mid)" stroke-width="6" stroke-linecap="round" />
    </g>
    <g class="voice">
      <path d="M230 62h66a12 12 0 0 1 12 12v26a12 12 0 0 1-12 12h-10v14l-16-14h-40a12 12 0 0 1-12-12V74a12 12 0 0 1 12-12z" fill="var(--accent-mid)" />
      <path d="M236 80h52M236 94h24" stroke="#fff" stroke-width="6" stroke-linecap="round" />
    </g>
  </svg>`
