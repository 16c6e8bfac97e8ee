/*
 * Shows the questions as panels to unfold; their shared name makes the browser close one when
 * another opens, so no script is needed.
 */
import { html } from 'lit-html'
import './panels.css'
import { section } from './section'
import { questions } from './texts'

export const questionsSection = section({
  id: 'questions',
  topic: 'FAQ',
  headline: 'Frequently Asked Questions',
  subtitle: 'What teachers want to know before the first bell.',
  content: html`
    <div class="panels">
      ${questions.map(({ question, answer }) => html`<details name="questions"><summary>${question}</summary><p>${answer}</p></details>`)}
    </div>`,
})
