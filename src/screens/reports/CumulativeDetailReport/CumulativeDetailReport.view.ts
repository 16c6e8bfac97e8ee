/*
 * Draws the result of one assessment as a card of facts and a ring chart for each subject. The
 * subjects decide what is shown: nothing while they are unread, a notice with a retry when they
 * are unavailable, an empty state for none, or else the summary. The result texts are shown as
 * they come, and the total alone is also turned into a number, as the base of the shares.
 */
import { html } from 'lit-html'
import { circleChart } from '../../../ui/charts/circleChart'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { coral, earth, ink, leaf, sky, sun, violet } from '../../../ui/pictures/palette'
import { photo } from '../../../ui/pictures/photo'
import type { SubjectMarks } from './CumulativeDetailReport.data'
import './CumulativeDetailReport.css'

/**
 * All of it is text, since it is copied from the store.
 */
export type StudentResult = Record<'name' | 'section' | 'assessment' | 'scored' | 'total' | 'classification' | 'rank', string>

interface Props {
  result: StudentResult
  /** Undefined until they are read. */
  subjects: readonly SubjectMarks[] | 'unavailable' | undefined
  retry(): unknown
  back(): unknown
}

/** They repeat from the eleventh subject on. */
const SUBJECT_COLOURS = [sky, leaf, coral, violet, sun, '#17a2a8', '#d9569e', earth, '#8aa824', ink]

export const summaryView = (props: Props) => subPage({ title: 'Cumulative Report', back: props.back, content: content(props) })

function content({ result, subjects, retry }: Props) {
  // Must come before the length check, because the word itself is a string with a length and would
  // pass for a filled list.
  if (subjects === 'unavailable') return unavailableList(retry)
  return subjects && (subjects.length ? summary(result, subjects) : emptyState({ picture: emptyShelf, title: 'No results to show' }))
}

const summary = (result: StudentResult, subjects: readonly SubjectMarks[]) => html`
  ${resultCard(result)}
  <div class="subjects-heading">
    <h2>Subjectwise Performance</h2>
    <p>Total Subjects: <b>${subjects.length}</b></p>
    <p class="caption">Marks scored, as a percentage of the whole assessment</p>
  </div>
  <ul class="subject-shares">${subjects.map((subject, index) => subjectTile(subject, Number(result.total), index))}</ul>`

/**
 * There is no space after the slash because the total brings its own: '61.50' and ' 83.00' give
 * '61.50 / 83.00'. The facts appear in the order in which they are written here.
 */
function resultCard({ name, section, assessment, scored, total, classification, rank }: StudentResult) {
  const facts = { Assessment: assessment, Score: `${scored} /${total}`, Classification: classification, Rank: rank }
  return html`
    <section class="card student-result">
      <header>${photo('')}<hgroup><h2>${name}</h2><p>${section}</p></hgroup></header>
      <dl>${Object.entries(facts).map(([caption, value]) => html`<div><dt>${caption}</dt><dd>${value}</dd></div>`)}</dl>
    </section>`
}

/** The share is taken of the whole assessment's `total`, not of the subject's own maximum. */
function subjectTile({ name, scored }: SubjectMarks, total: number, index: number) {
  // The two segments add up to the total: 20 of 83 leaves 63 deducted. The difference is rounded
  // because subtracting decimals can leave a tiny binary remainder, which the tooltip would show.
  const segments = [
    { label: 'MarksScored', value: scored, colour: SUBJECT_COLOURS[index % SUBJECT_COLOURS.length] ?? ink },
    { label: 'MarksDeducted', value: toHundredths(total - scored), colour: 'var(--line)' },
  ]
  // The comparison is false for zero and for NaN alike, so a blank or unreadable total gives "--"
  // and an empty ring instead of a division by zero. With 20 of 83 the figure is 24.1.
  const share = total > 0 ? { segments, figure: String(toHundredths((scored / total) * 100)) } : { segments: [], figure: '--' }
  return html`<li class="card">${circleChart({ label: name, hasHole: true, ...share })}<h3>${name}</h3></li>`
}

/** Rounds half up. `toPrecision` first removes the binary error that would turn 1.005 into 1. */
const toHundredths = (value: number) => Math.round(Number((value * 100).toPrecision(12))) / 100
