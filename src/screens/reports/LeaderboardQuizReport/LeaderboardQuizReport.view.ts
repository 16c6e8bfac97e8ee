/*
 * Turns a `Leaderboard` and its callbacks into the leaderboard page, without keeping state of its
 * own. The selectors are drawn whatever the ranking is, so another section can be chosen even
 * after a failure. Below them comes nothing, a retry notice, the ranked list or an empty notice,
 * depending on `ranking`.
 */
import { html, nothing } from 'lit-html'
import { keyed } from 'lit-html/directives/keyed.js'
import { NO_VALUE } from '../../../flows/studentList/studentCells'
import { selector } from '../../../ui/forms/selector'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { icon } from '../../../ui/pictures/icons'
import { photo } from '../../../ui/pictures/photo'
import type { QuizSection, RankedStudent } from './LeaderboardQuizReport.data'
import './LeaderboardQuizReport.css'

export interface Leaderboard {
  sections: readonly QuizSection[]
  /** The section that `ranking` belongs to. */
  section: QuizSection
  /**
   * An empty array is a successful answer without students, and differs from "unavailable", which
   * offers a retry.
   */
  ranking: 'loading' | 'unavailable' | readonly RankedStudent[]
}

interface Actions {
  chooseSection(section: QuizSection): unknown
  retry(): unknown
  close(): unknown
}

export const leaderboardView = (board: Leaderboard, actions: Actions) =>
  subPage({
    title: 'Leaderboard',
    close: actions.close,
    content: html`${selectors(board, actions)}${rankingList(board, actions)}`,
  })

const selectors = ({ sections, section }: Leaderboard, { chooseSection }: Actions) => html`
  <div class="leaderboard-selectors">
    <label>
      Class-Section
      ${selector({ label: 'Class-Section', items: sections, selected: section, disabled: !sections.length, nameOf: ({ name }) => name, choose: chooseSection })}
    </label>
    <label>Subject <select class="selector" aria-label="Subject"><option>All</option></select></label>
  </div>`

function rankingList({ ranking }: Leaderboard, { retry }: Actions) {
  // The two strings must be ruled out before `length` is read, since a string has a length too and
  // would pass for a filled list.
  if (ranking === 'loading') return nothing
  if (ranking === 'unavailable') return unavailableList(retry)
  if (ranking.length) return html`<ol class="leaderboard">${ranking.map(rankedRow)}</ol>`
  return emptyState({
    picture: icon('trophy'),
    title: 'Report will be generated once students submit the quiz.',
    text: 'No students have submitted the test yet.',
  })
}

// `keyed` gives each address a new image, since one that failed to load stays hidden.
const rankedRow = ({ name, rank, percentage, questionsAttempted, seconds, photoAddress }: RankedStudent) => html`
  <li>
    ${keyed(photoAddress, photo(photoAddress))}
    <dl class="name">${fact('Student Name', name)}</dl>
    <dl class="results">
      ${fact('Total percentage', percentage ?? NO_VALUE)}
      ${fact('Question attempted', questionsAttempted)}
      ${fact('Time taken', seconds ? convertHMS(seconds) : 'NA')}
    </dl>
    <span class="rank" role="img" aria-label="Rank ${rank}" data-rank=${rank}>${rank}</span>
  </li>`

const fact = (label: string, value: string | number) => html`<div><dt>${label}</dt><dd>${value}</dd></div>`

/**
 * Minutes are not split into hours: 3725 gives "62 Mins, 5 Secs". Only a remainder of zero is
 * padded, so 120 gives "2 Mins, 00 Secs". The caller shows "NA" for zero or missing seconds.
 */
const convertHMS = (seconds: number) => `${Math.floor(seconds / 60)} Mins, ${seconds % 60 || '00'} Secs`
