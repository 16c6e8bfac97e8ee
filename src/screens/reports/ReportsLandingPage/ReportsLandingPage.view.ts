/*
 * Draws the landing page of the reports: two selectors, a tile for each of four kinds of work, and
 * one for the cumulative report. It keeps no state, so what is enabled follows from the choice
 * passed in. A section is enough for the cumulative report, while the other tiles need a subject
 * too.
 */
import { html, svg } from 'lit-html'
import { catalogueKinds, type WorkType } from '../../../flows/catalogue/catalogueKinds'
import { type SubjectActions, type SubjectChoice, subjectSelectors } from '../../../ui/forms/subjectSelectors'
import { subPage } from '../../../ui/layout/subPage'
import { icon } from '../../../ui/pictures/icons'
import { coral, leaf, sky, sun, violet } from '../../../ui/pictures/palette'
import { resourceIcon } from '../../../ui/resources/resourceIcons'
import './ReportsLandingPage.css'

export interface LandingActions extends SubjectActions {
  openReports(type: WorkType): unknown
  openCumulativeReport(): unknown
  goHome(): unknown
}

/**
 * The order of the tiles on the page.
 */
const TILE_ORDER: readonly WorkType[] = ['Test', 'Assignment', 'Lesson', 'LabActivity']

/** What the disabled selectors show while there is no class section. */
const PLACEHOLDERS: SubjectChoice = { sections: [{ id: '', name: 'Class' }], subjects: [{ id: '', name: 'Subjects' }] }

export const landingView = (choice: SubjectChoice, actions: LandingActions) =>
  subPage({
    title: 'Report',
    actions: html`<button class="picture-button" aria-label="Dashboard" @click=${actions.goHome}>${icon('home')}</button>`,
    content: html`
      <div class="report-selectors">${subjectSelectors(choice.section ? choice : PLACEHOLDERS, actions)}</div>
      <div class="report-tiles">
        ${TILE_ORDER.map(type => workTile(type, choice, actions))}
        <button class="card" ?disabled=${!choice.section} @click=${actions.openCumulativeReport}>${chartPicture}Cumulative Report</button>
      </div>`,
  })

/**
 * Takes its name and picture from the catalogue, so the label "Test" becomes "Test Report".
 */
function workTile(type: WorkType, { subject }: SubjectChoice, { openReports }: LandingActions) {
  const { label, picture } = catalogueKinds[type]
  return html`<button class="card" ?disabled=${!subject} @click=${() => openReports(type)}>${resourceIcon(picture)}${label} Report</button>`
}

/**
 * Five rising bars on a common base line: the first has y 32 and height 12, the last y 0 and
 * height 44, and both end at 44. The bars need the svg tag to be created as SVG elements.
 */
const chartPicture = html`
  <svg class="chart-picture" viewBox="0 0 100 44" aria-hidden="true">
    ${[coral, sun, violet, sky, leaf].map(
      (colour, index) => svg`<rect x=${3 + index * 20} y=${32 - index * 8} width="14" height=${12 + index * 8} rx="3" fill=${colour} />`,
    )}
  </svg>`
