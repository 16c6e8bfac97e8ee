/*
 * Gives the landing sections a common frame of topic, headline and subtitle; the id is what the
 * menu scrolls to, and the tabindex lets it set the focus there.
 */
import { html } from 'lit-html'
import './landing.css'

interface Section {
  id: string
  /** What the section is about, above its headline. */
  topic: string
  headline: string
  subtitle: string
  content: unknown
}

export const section = ({ id, topic, headline, subtitle, content }: Section) => html`
  <section class="about" id=${id} tabindex="-1">
    <header>
      <p class="topic">${topic}</p>
      <h2>${headline}</h2>
      <p>${subtitle}</p>
    </header>
    ${content}
  </section>`
