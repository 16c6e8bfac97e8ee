import { html, nothing } from 'lit-html'
import { type IconName, icon } from '../pictures/icons'
import { lessonMarkup } from './lessonMarkup'
import './stageText.css'

/** All texts are the school's markup. */
interface StageText {
  description: string
  questions?: string
  commonErrors?: string
  teachWithExcellence?: string
}

/** The description of a stage and its questions. Pre-primary plans get a coloured lead and table head. */
export const stageText = ({ description, questions }: StageText, { isPrePrimary = false } = {}) => html`
  <div class="stage-description" ?data-pre-primary=${isPrePrimary} ?data-lead=${isPrePrimary && hasStyledLead(description)}>
    ${lessonMarkup(description)}
  </div>
  ${questions && questions !== ' ' ? note('questions', 'question', 'Questions that can be asked', questions) : nothing}`

/** The notes for the teacher, which follow the stage's resources. */
export const stageNotes = ({ commonErrors, teachWithExcellence }: StageText) => html`
  ${commonErrors ? note('errors', 'information', 'Common Errors:', commonErrors) : nothing}
  ${teachWithExcellence ? note('tips', 'trophy', 'Teach with Excellence:', teachWithExcellence) : nothing}`

const note = (kind: string, picture: IconName, heading: string, markup: string) =>
  html`<section class="stage-note ${kind}"><h3>${icon(picture)}${heading}</h3>${lessonMarkup(markup)}</section>`

/** Whether the first paragraph has only spans with attributes. The style sheet cannot tell, since the sanitiser removes classes. */
function hasStyledLead(description: string): boolean {
  const [, paragraph = ''] = /<p\b[^>]*>(.*?)(?:<\/p>|$)/is.exec(description) ?? []
  return paragraph.includes('<span') && !paragraph.includes('<span>')
}
