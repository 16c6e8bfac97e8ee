/*
 * Shows the product features as a list of tiles beside a picture, built once at import, as nothing
 * in it depends on settings.
 */
import { html } from 'lit-html'
import { lesson } from '../pictures/lesson'
import { section } from './section'
import { features } from './texts'

/**
 * The type is derived from the texts, so a renamed property there fails to compile here.
 */
const tile = ({ icon, title, text }: (typeof features)[number]) => html`
  <li>
    ${icon}
    <h3>${title}</h3>
    <p>${text}</p>
  </li>`

export const featuresSection = section({
  id: 'features',
  topic: 'PRODUCT FEATURES',
  headline: 'A school day in one place',
  subtitle: 'From the first period to the last notebook.',
  content: html`
    <div class="beside">
      ${lesson}
      <ul class="features">${features.map(tile)}</ul>
    </div>`,
})
