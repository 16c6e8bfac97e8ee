/*
 * Turns the school's testimonials into review cards and hands them to the carousel, where each
 * person's name also labels the dot of the card. The caller leaves the section out if there are no
 * testimonials.
 */
import { html } from 'lit-html'
import type { Testimonial } from '../../../../base/settings/settings'
import { man, manWithTurban, portrait as picture, womanInKurta, womanInSari, womanWithScarf } from '../pictures/people'
import { voices } from '../pictures/voices'
import { carousel } from './carousel'
import './reviews.css'
import { section } from './section'

/**
 * Settings name a portrait by one of these keys. For an unknown key the lookup gives undefined,
 * and the card appears without a picture.
 */
const portraits: { [name: string]: unknown } = { man, manWithTurban, womanInKurta, womanInSari, womanWithScarf }

/**
 * The five stars are always in the text; the style sheet gets the number as --stars. Screen
 * readers get the label instead, such as "4 of 5 stars".
 */
const card = ({ portrait, name, role, headline, text, stars }: Testimonial) => html`
  <article class="card review">
    <header>
      ${portraits[portrait] && picture(portraits[portrait])}
      <strong>${name}</strong>
      <span>${role}</span>
    </header>
    <h3>“${headline}”</h3>
    <p>${text}</p>
    <span class="stars" style="--stars: ${stars}" role="img" aria-label="${stars} of 5 stars">★★★★★</span>
  </article>`

export const reviewsSection = (testimonials: readonly Testimonial[]) =>
  section({
    id: 'reviews',
    topic: 'TESTIMONIALS',
    headline: 'Heard in the staff room',
    subtitle: 'What teachers say about their day with the app.',
    content: html`
      ${voices}
      ${carousel(
        'Testimonials',
        testimonials.map(testimonial => ({ name: testimonial.name, content: card(testimonial) })),
      )}`,
  })
