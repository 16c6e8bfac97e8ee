import { html } from 'lit-html'
import './Login.css'
import { contactSection } from './landing/contact'
import { featuresSection } from './landing/features'
import { questionsSection } from './landing/questions'
import { reviewsSection } from './landing/reviews'
import { usersSection } from './landing/users'
import { bar, menuPanel } from './menu'
import { morning } from './pictures/morning'
import { type SignInCard, signInCard } from './signInCard'

export const loginView = (card: SignInCard) => html`
  ${bar}
  ${menuPanel}
  <section id="home" tabindex="-1">
    <h1>Ready when the bell rings</h1>
    <p>Teach, assign and mark, even offline.</p>
    ${morning}
    ${signInCard(card)}
  </section>
  ${featuresSection}
  ${usersSection}
  ${reviewsSection}
  ${questionsSection}
  ${contactSection}`
