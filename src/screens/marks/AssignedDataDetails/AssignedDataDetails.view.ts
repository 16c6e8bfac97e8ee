/*
 * Draws the hub from one Hub value and reports taps through HubActions, keeping no state of its
 * own. The selectors and "Go" stand above the type tabs, and below them come the waiting marks and
 * then either cards or a notice that says why there are none.
 */
import { html } from 'lit-html'
import type { ClassSection, Subject } from '../../../flows/classes/classes'
import { type WorkCard, workCardList } from '../../../ui/assignedWork/workCard'
import { optionalSelector } from '../../../ui/forms/selector'
import { tabs } from '../../../ui/forms/tabs'
import { subPage } from '../../../ui/layout/subPage'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { type WaitingMarks, waitingMarksButton } from '../../../ui/marks/waitingMarksButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import './AssignedDataDetails.css'

/**
 * Nothing is chosen while selected is undefined, which is also what the choose actions may
 * receive.
 */
interface Picker<Item> {
  items: readonly Item[]
  selected: Item | undefined
}

export interface Hub {
  classes: Picker<ClassSection>
  subjects: Picker<Subject>
  filter: string
  /** The cards that pass the filter, or why there are none. */
  cards: readonly WorkCard[] | 'loading' | 'notAsked' | 'offline'
  /** The cards are only those of downloaded tests, and cannot be filtered. */
  isOffline: boolean
  /** The last request for them has failed. */
  hasFailed: boolean
  waiting: WaitingMarks
}

export interface HubActions {
  back(): unknown
  chooseClass(section: ClassSection | undefined): unknown
  chooseSubject(subject: Subject | undefined): unknown
  go(): unknown
  chooseFilter(filter: string): unknown
}

export const ALL_ACTIVITIES = 'AllActivities'

/**
 * The page compares each value with the type of a schedule, so a value must be spelled exactly
 * like its work type; only the labels are free.
 */
const filters = [
  { value: ALL_ACTIVITIES, label: 'All' },
  { value: 'Test', label: 'Test' },
  { value: 'PenAndPaper', label: 'Pen and Paper' },
  { value: 'LearningResource', label: 'Learning Resources' },
]

export function hubView({ classes, subjects, filter, cards, isOffline, hasFailed, waiting }: Hub, actions: HubActions) {
  // Without any class there is nothing to choose or ask for, so both selectors and "Go" are locked
  // together.
  const disabled = classes.items.length === 0
  const course = html`
    <div class="course-bar">
      ${optionalSelector({ label: 'Class', ...classes, disabled, choose: actions.chooseClass })}
      ${optionalSelector({ label: 'Subject', ...subjects, disabled, choose: actions.chooseSubject })}
      <button class="main" ?disabled=${disabled} @click=${actions.go}>Go</button>
    </div>`
  const typeFilter = html`<div class="hub-filter">${tabs({ label: 'Type', items: filters, selected: filter, choose: actions.chooseFilter })}</div>`
  // A string in cards leaves only the course bar, as there is nothing to filter. Offline a note
  // takes the place of the tabs.
  return subPage({
    title: 'Manage Assignment',
    back: actions.back,
    controls: typeof cards === 'string' ? [course] : [course, isOffline ? offlineNote : typeFilter],
    content: [waitingMarksButton(waiting), work(cards, hasFailed, actions)],
  })
}

const offlineNote = html`<p class="hub-offline">Without a network, only downloaded tests are listed.</p>`

/**
 * The three strings must be dealt with before the length is read, because a string has a length
 * too: 'loading' would count as 7 cards. For an empty list hasFailed decides between an offer to
 * run go again and the message that nothing is pending.
 */
function work(cards: Hub['cards'], hasFailed: boolean, { go }: HubActions) {
  if (cards === 'loading') return undefined
  if (cards === 'offline') return emptyState({ picture: icon('offline'), title: 'No Network Available' })
  if (cards === 'notAsked')
    return emptyState({ picture: icon('checklist'), title: 'See what waits for you', text: 'Choose a class and a subject, then tap Go.' })
  if (cards.length) return workCardList(cards)
  return hasFailed ? unavailableList(go) : emptyState({ picture: emptyShelf, title: 'Nothing is pending here' })
}
