import { svg } from 'lit-html'

/** The app's bell logo, in the theme's colours. */
export const logo = svg`
  <svg class="logo" viewBox="0 0 96 96" aria-hidden="true">
    <circle cx="48" cy="24" r="9" fill="#ffd166" />
    <path d="M48 12c-17 0-26 13-26 29v17l-8 11v5h68v-5l-8-11V41c0-16-9-29-26-29z" fill="var(--accent)" />
    <path d="M38 78a10 10 0 0 0 20 0z" fill="#ffd166" />
  </svg>`
