import { html } from 'lit-html'
import { portrait } from '../pictures/people'
import { voices } from '../pictures/voices'
import { carousel } from './carousel'
import './reviews.css'
import { section } from './section'
import { reviews } from './texts'

const card = ({ who, name, role, headline, text }: (typeof reviews)[number]) => html`
  <article class="card review">
    <header>
      ${portrait(who)}
      <strong>${name}</strong>
      <span>${role}</span>
    </header>
    <h3>“${headline}”</h3>
    <p>${text}</p>
    <span class="stars" role="img" aria-label="4.5 of 5 stars">★★★★★</span>
  </article>`

export const reviewsSection = section({
  id: 'reviews',
  topic: 'TESTIMONIALS',
  headline: 'Heard in the staff room',
  subtitle: 'Our demo school and its teachers are made up. What they tell is what the app does.',
  content: html`
    ${voices}
    ${carousel(
      'Testimonials',
      reviews.map(review => ({ name: review.name, content: card(review) })),
    )}`,
})
