import { html, nothing } from 'lit-html'
import { informationPopup } from '../../../ui/dialogs/informationPopup'
import type { PlacementInformation, TermDetails } from './AssessmentsTests.data'
import './assessmentPopups.css'

const NO_DATA = 'No Data'

export const showPlacementInformation = ({ questionCount, score, schedules, publications, submissions }: PlacementInformation) =>
  informationPopup(
    'Information',
    html`
      <div class="assessment-information">
        <p>No. of questions - <strong>${questionCount || NO_DATA}</strong></p>
        <p>Score - <strong>${score || NO_DATA}</strong></p>
        ${listSection('Schedule information', schedules)}
        ${listSection('Reports Publish information', publications)}
        ${listSection('Submission information', submissions)}
      </div>`,
  )

export const showTermDetails = ({ type, syllabus, assessmentPeriod, assignedPeriods, evaluation, assignedBy }: TermDetails) =>
  informationPopup(
    `Term Details - ${type}`,
    html`
      <div class="assessment-information">
        ${syllabus.length ? listSection('Syllabus', syllabus) : nothing}
        ${assessmentPeriod ? html`<h3>Assessment period</h3><p>${assessmentPeriod}</p>` : nothing}
        ${listSection('Assigned period', assignedPeriods)}
        ${listSection('Evaluation status', evaluation)}
        ${listSection('Assigned by', assignedBy)}
      </div>`,
  )

const listSection = (title: string, items: readonly string[]) => html`
  <h3>${title}</h3>
  ${items.length ? html`<ul>${items.map(item => html`<li>${item}</li>`)}</ul>` : html`<p>${NO_DATA}</p>`}`
