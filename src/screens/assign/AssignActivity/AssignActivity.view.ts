/*
 * Draws the assign page from the state it is given and reports each choice through the actions,
 * keeping nothing itself. Once there is a list, the form shows the period, the tabs, the section
 * picker and the entries. Two tables decide the details: one gives the tabs of each mode, the
 * other the texts and controls of each kind of list. A new kind of list therefore needs an entry
 * in `lists`, and a tab if the user is to reach it.
 */
import { html, nothing } from 'lit-html'
import { IS_GROUP_MANAGMENT } from '../../../base/settings/configuration'
import type { Period } from '../../../base/time/fieldTimes'
import { areAllSelected } from '../../../flows/students/students'
import { periodFields } from '../../../ui/forms/dateTimeFields'
import { selector } from '../../../ui/forms/selector'
import { tabs } from '../../../ui/forms/tabs'
import { actionBar } from '../../../ui/layout/actionBar'
import { subPage } from '../../../ui/layout/subPage'
import { wayOut } from '../../../ui/layout/wayOut'
import { type Choice, choiceList } from '../../../ui/lists/choiceList'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import type { GroupKind, Section } from './AssignActivity.data'
import { type ListKind, type Mode, membersOf, type RecipientList, type Roster } from './recipientLists'
import './AssignActivity.css'

export interface AssignState {
  mode: Mode
  title: string
  /**
   * False when a resource is shared, which takes no dates from the user.
   */
  hasPeriod: boolean
  period: Period
  /** Undefined until they are read. */
  sections?: readonly Section[]
  /**
   * Stays undefined for a quiz, whose list consists of the sections themselves.
   */
  section?: Section
  /**
   * Holds the students of the whole section, from which the members of each group are worked out.
   */
  roster: Roster
  groupKind: GroupKind
  /**
   * Undefined until the first list is built. Until then there is no form and no "Assign" button.
   */
  list?: RecipientList
  /** The list is empty because its request failed. */
  hasFailed?: boolean
}

/**
 * The results are `unknown` because the view ignores them. An action may return a promise or
 * nothing.
 */
export interface AssignActions {
  changePeriod(period: Period): unknown
  chooseSection(section: Section): unknown
  showList(kind: ListKind): unknown
  showGroups(kind: GroupKind): unknown
  /** Loads the list again after a failure. */
  retry(): unknown
  toggle(id: string): unknown
  toggleAll(): unknown
  /**
   * Receives the list as it was drawn, with the ticks that the user saw when pressing the button.
   */
  assign(list: RecipientList): unknown
  cancel(): unknown
}

/**
 * A quiz has a single list, so its entry is empty and no tabs are drawn.
 */
const listsByMode: Record<Mode, readonly { value: ListKind; label: string }[]> = {
  general: [
    { value: 'students', label: 'Select Students' },
    { value: 'groups', label: 'Select Group' },
  ],
  quiz: [],
  placement: [
    { value: 'placementSections', label: 'Select Class' },
    { value: 'placementStudents', label: 'Select Individuals' },
  ],
}

/**
 * `as const` keeps the values as literals, so that they fit `GroupKind` and not just any string.
 */
const groupKinds = [
  { value: 'ClassTeacher', label: 'Class Level Groups' },
  { value: 'MyGroup', label: 'My Groups' },
] as const

/**
 * Lists of sections have no picker, as they already show all sections at once. `hasSelectAll` is
 * only a permission: the button also depends on group management.
 */
const lists: Record<ListKind, { heading: string; emptyTitle: string; hasPicker?: true; hasSelectAll?: true }> = {
  students: { heading: 'Select Students', emptyTitle: 'No students', hasPicker: true, hasSelectAll: true },
  groups: { heading: 'Select Group', emptyTitle: 'No Groups', hasPicker: true },
  quizSections: { heading: 'Select Classes', emptyTitle: 'No classes', hasSelectAll: true },
  placementSections: { heading: 'Select Multiple Sections', emptyTitle: 'No sections' },
  placementStudents: { heading: 'Select Individuals', emptyTitle: 'No students', hasPicker: true },
}

export function assignView(state: AssignState, actions: AssignActions) {
  const { title, sections, list } = state
  // "Cancel" is there from the start, so the page can be left while nothing is loaded or no
  // section exists.
  const buttons = html`
    ${wayOut('Cancel', actions.cancel)}
    ${list ? html`<button class="main" @click=${() => actions.assign(list)}>Assign</button>` : nothing}`
  // An empty array means that the sections were read and none was found. While `sections` is
  // undefined only the buttons are drawn, so that "No sections" does not appear too early.
  return subPage({
    title,
    content: html`${list ? form(state, list, actions) : sections?.length === 0 ? noSections() : nothing}${actionBar(buttons)}`,
  })
}

const noSections = () =>
  emptyState({ picture: emptyShelf, title: 'No sections', text: 'You have no section to which this can be assigned.' })

/**
 * The panels of group members need entries to choose from, so they are left out when the user has
 * no groups or the load failed.
 */
const form = (state: AssignState, list: RecipientList, actions: AssignActions) => html`
  ${state.hasPeriod ? periodFields({ period: state.period, change: actions.changePeriod }) : nothing}
  <div class="page-controls">
    ${listTabs(state.mode, list.kind, actions)}
    ${lists[list.kind].hasPicker ? sectionPicker(state, actions) : nothing}
  </div>
  ${list.kind === 'groups' ? groupTabs(state.groupKind, actions) : nothing}
  ${choices(list, state.hasFailed, actions)}
  ${list.kind === 'groups' && list.choices.length ? groupPanels(state.roster, selectedOf(list)) : nothing}`

/** A single list needs no tabs. */
const listTabs = (mode: Mode, selected: ListKind, { showList }: AssignActions) =>
  IS_GROUP_MANAGMENT && listsByMode[mode].length
    ? tabs({ label: 'Recipients', items: listsByMode[mode], selected, choose: showList })
    : nothing

/**
 * A second row of tabs, which only the general mode can reach, since no other mode offers groups.
 */
const groupTabs = (selected: GroupKind, { showGroups }: AssignActions) =>
  html`<div class="page-controls">${tabs({ label: 'Groups', items: groupKinds, selected, choose: showGroups })}</div>`

/**
 * `sections` falls back to an empty array because the state leaves it undefined until it is read.
 * The chosen `Section` is handed on whole, so no lookup by name or id is needed.
 */
const sectionPicker = ({ sections = [], section }: AssignState, { chooseSection }: AssignActions) => html`
  <label class="section-picker">
    Section ${selector({ label: 'Section', items: sections, selected: section, nameOf: ({ name }) => name, choose: chooseSection })}
  </label>`

/**
 * Serves both the count in the summary and the panels, so the two cannot disagree.
 */
const selectedOf = (list: RecipientList) => list.choices.filter(({ isSelected }) => isSelected)

/**
 * With 3 of 8 entries ticked the summary reads "3 of 8 selected", and an empty list has none. An
 * empty list after a failure offers a retry in place of "No students", which would be a false
 * statement. Without group management "Select All" is left out, as the entries are fixed.
 */
function choices(list: RecipientList, hasFailed: boolean | undefined, { toggle, toggleAll, retry }: AssignActions) {
  const { heading, emptyTitle, hasSelectAll } = lists[list.kind]
  return choiceList({
    heading,
    summary: list.choices.length && `${selectedOf(list).length} of ${list.choices.length} selected`,
    choices: list.choices,
    toggle,
    selectAll: hasSelectAll && IS_GROUP_MANAGMENT ? { isOn: areAllSelected(list.choices), toggle: toggleAll } : undefined,
    empty: hasFailed ? unavailableList(retry) : emptyState({ picture: emptyShelf, title: emptyTitle }),
  })
}

/**
 * Shows one panel for each ticked group in list order, or a single line while none is ticked.
 */
const groupPanels = (roster: Roster, groups: readonly Choice[]) =>
  groups.length ? groups.map(group => groupPanel(roster, group)) : html`<p class="no-group">No Group Selected</p>`

/**
 * A student who belongs to two ticked groups appears in both panels, just as the id is sent twice.
 */
function groupPanel(roster: Roster, { id, name }: Choice) {
  const members = membersOf(roster, id)
  return html`
    <section class="card group-panel" aria-label=${name}>
      <h2>${name}</h2>
      ${members.length ? html`<ul>${members.map(student => html`<li>${student.name}</li>`)}</ul>` : html`<p>No students</p>`}
    </section>`
}
