/*
 * Puts the landing page together: top bar, menu dialog and the sections, with the sign-in card in
 * the first one. A single object of sections feeds both the menu and the page, so the two can't
 * differ in content or order.
 */
import { html, type TemplateResult } from 'lit-html'
import type { Settings } from '../../../base/settings/settings'
import './Login.css'
import { contactSection } from './landing/contact'
import { featuresSection } from './landing/features'
import { questionsSection } from './landing/questions'
import { reviewsSection } from './landing/reviews'
import { usersSection } from './landing/users'
import { bar, menuPanel, type SectionId } from './menu'
import { morning } from './pictures/morning'
import { type SignInCard, signInCard } from './signInCard'

/**
 * The tabindex lets the menu focus the section by script without making it a tab stop.
 */
const homeSection = (card: SignInCard) => html`
  <section id="home" tabindex="-1">
    <h1>Ready when the bell rings</h1>
    <p>Teach, assign and mark, even offline.</p>
    ${morning}
    ${signInCard(card)}
  </section>`

/** Leaves out the sections for which the school's settings have nothing. */
export function loginView(card: SignInCard, settings: Settings): TemplateResult {
  const { testimonials, supportAddress, supportEmail, supportLines } = settings
  // Any one of the three will do; an empty string or an empty list counts as nothing.
  const hasSupport = supportAddress || supportEmail || supportLines.length
  // The order of the keys is the order on the page and in the menu. Spreading 0 or an empty string
  // adds no key, so a school without testimonials gets no reviews entry at all.
  const sections: { [Id in SectionId]?: TemplateResult } = {
    home: homeSection(card),
    features: featuresSection,
    users: usersSection,
    ...(testimonials.length && { reviews: reviewsSection(testimonials) }),
    questions: questionsSection,
    ...(hasSupport && { contact: contactSection(settings) }),
  }
  return html`${bar} ${menuPanel(Object.keys(sections) as SectionId[])} ${Object.values(sections)}`
}
