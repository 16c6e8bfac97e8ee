/*
 * Draws two dropdowns from the lists and choices passed in and keeps no state. Each is disabled
 * while it has no selected entry, even if its list is filled. The selected entry must be the very
 * object from the list, since `selector` compares by identity.
 */
import { html } from 'lit-html'
import { selector } from './selector'

export interface Named {
  id: string
  name: string
}

export interface SubjectChoice {
  sections: readonly Named[]
  section?: Named
  subjects: readonly Named[]
  subject?: Named
}

export interface SubjectActions {
  chooseSection(section: Named): unknown
  chooseSubject(subject: Named): unknown
}

/** Two dropdowns: a class section, and one of its subjects. */
export const subjectSelectors = ({ sections, section, subjects, subject }: SubjectChoice, actions: SubjectActions) => html`
  <div class="course-selectors">
    ${selector({ label: 'Class', items: sections, selected: section, disabled: !section, nameOf, choose: actions.chooseSection })}
    ${selector({ label: 'Subject', items: subjects, selected: subject, disabled: !subject, nameOf, choose: actions.chooseSubject })}
  </div>`

const nameOf = ({ name }: Named) => name
