/*
 * Builds the lit-html template of a lesson's class, subject and chapter, followed by up to five
 * headed sections. Each section's content is worked out first, as bullets or as ready markup, and
 * where it is undefined the heading disappears with it.
 */
import { html, nothing, type TemplateResult } from 'lit-html'
import { lessonMarkup } from '../../../ui/lessons/lessonMarkup'
import type { StoredLesson } from './LessonPreview.data'

interface Place {
  className: string
  subject: string
  chapterLabel: string
  chapter: string
}

/** The content of the "Lesson Information" pop-up. A section without content is left out. */
export const lessonInformation = ({ className, subject, chapterLabel, chapter }: Place, lesson: StoredLesson) => html`
  <div class="lesson-information">
    <p><span>Class: </span>${className}</p>
    <p><span>Subject: </span>${subject}</p>
    <p><span>${chapterLabel} </span>${chapter}</p>
    ${displayLearningOutcomes(lesson)}
  </div>`

const displayLearningOutcomes = ({ metadata, skills, outcomes }: StoredLesson) => [
  section('Concepts', metadata?.concepts && bullets(metadata.concepts)),
  section('Skills', skills.length ? bullets(skills) : undefined),
  section('Prerequisite Knowledge', asList(metadata?.keyConcept)),
  section('Specific Objectives', asList(metadata?.learningObjective)),
  section('Learning Outcomes', outcomes.length ? bullets(outcomes) : undefined),
]

const section = (heading: string, content: TemplateResult | undefined) => (content ? html`<h3>${heading}</h3>${content}` : nothing)

const bullets = (items: readonly string[]) => html`<ul>${items.map(item => html`<li>${lessonMarkup(item)}</li>`)}</ul>`

/** A text that is no list yet becomes one bullet. */
function asList(markup = ''): TemplateResult | undefined {
  if (!markup.trim()) return undefined
  // A text with li tags is rendered as it stands, since bullets would squeeze all its items into
  // one. Whitespace or a closing bracket must follow the tag name, so a link tag does not count as
  // a list.
  return /<li[\s>]/i.test(markup) ? lessonMarkup(markup) : bullets([markup])
}
