/*
 * Draws the assessments page from the current choice and list: the pickers on top, and below them
 * the cards, a notice or an offer to try again. It keeps no state. A picker reports just the keys
 * that change, the page fetches the matching list, and then draws again with new Props. The kind
 * in the choice decides which card a test gets, so choice and list must belong together.
 */
import { html, nothing } from 'lit-html'
import { topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { refreshable } from '../../../ui/lists/pullToRefresh'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { type CardAction, cardList, type ResourceCard } from '../../../ui/resources/resourceCard'
import type { Assessment, Listing } from './AssessmentsTests.data'
import { assessmentKinds, type Choice, type Options, PLACEMENT, pickerEntry, type WantedChoice } from './assessmentChoice'
import { showPlacementInformation } from './assessmentPopups'
import './AssessmentsTests.css'

/** "incomplete" when the pickers lack a year, a class or a subject to ask for. */
export type AssessmentList = 'loading' | 'unavailable' | 'incomplete' | Listing

type RowAction = 'preview' | 'assign' | 'publish' | 'openPlacementReport' | 'print' | 'evaluate' | 'upload' | 'openTermDetails'
/**
 * Requires a handler for each action, so a new RowAction does not compile until the page supplies
 * one.
 */
type RowActions = Record<RowAction, (test: Assessment) => unknown>

interface Props {
  choice: Choice
  list: AssessmentList
  actions: RowActions
  /**
   * Takes only the keys that change; the page fills in the rest from the stored choice.
   */
  choose(change: Partial<WantedChoice>): unknown
  back(): unknown
  retry(): unknown
  refresh(): Promise<unknown>
}

export const assessmentsView = (props: Props) =>
  refreshable({
    refresh: props.refresh,
    content: subPage({ title: 'Assessments', back: props.back, content: [pickers(props), assessmentList(props)] }),
  })

/**
 * A kind serves as both value and label. The entries are built once, and the selected one is
 * looked up in this same array, which the comparison in picker relies on.
 */
const kindEntries = assessmentKinds.map(kind => pickerEntry(kind, kind))

/**
 * A new class also sets the kind back to placement, while the other pickers change a single key.
 * Placement tests are not chosen by subject, so their subject picker is left out.
 */
function pickers({ choice: { years, classes, kind, subjects }, list, choose }: Props) {
  const kinds = { entries: kindEntries, selected: kindEntries.find(({ value }) => value === kind) }
  // The kind picker needs a class, and stays away while no list has loaded yet because the first
  // attempt failed.
  const offersKinds = classes.selected && list !== 'unavailable'
  return html`
    <div class="assessment-pickers">
      ${picker('academicYear', 'Academic Year', years, yearId => choose({ yearId }))}
      ${picker('assessmentClass', 'Class', classes, classId => choose({ classId, kind: PLACEMENT }))}
      ${offersKinds ? picker('assessmentKind', 'Assessment', kinds, kind => choose({ kind })) : nothing}
      ${kind === PLACEMENT ? nothing : picker('assessmentSubject', 'Subject', subjects, subjectId => choose({ subjectId }))}
    </div>`
}

/**
 * A picker without a selection is disabled. Entries are compared by identity, so selected must be
 * an element of entries; picking the entry already shown then causes no new request.
 */
const picker = (id: string, label: string, { entries, selected }: Options, choose: (value: string) => unknown) =>
  topicPicker({ id, label, entries, selected, disabled: !selected }, entry => entry !== selected && choose(entry.value))

function assessmentList({ choice, list, actions, retry }: Props) {
  // Draws nothing before the first answer, so that the empty notice does not flash up. Once the
  // three text states are ruled out, the compiler knows that list is a Listing.
  if (list === 'loading') return nothing
  if (list === 'unavailable') return unavailableList(retry)
  if (list === 'incomplete' || !list.assessments.length)
    return emptyState({ picture: emptyShelf, title: 'No assessments here', text: 'Your school has set none for this choice.' })
  return cardList(list.assessments.map(test => (choice.kind === PLACEMENT ? placementCard(test, list, actions) : termCard(test, actions))))
}

/**
 * Information needs no request here, because the details came with the list and are the same for
 * each card.
 */
const placementCard = (test: Assessment, { placement }: Listing, actions: RowActions): ResourceCard => ({
  title: test.name,
  icon: 'images/Tests.png',
  actions: [{ label: 'Information', icon: 'information', run: () => showPlacementInformation(placement) }],
  buttons: [
    { label: 'Preview', icon: 'eye', run: () => actions.preview(test) },
    { label: 'Assign', icon: 'send', run: () => actions.assign(test) },
    { label: 'Publish', icon: 'document', run: () => actions.publish(test) },
    { label: 'Report', icon: 'chart', run: () => actions.openPlacementReport(test) },
  ],
})

/**
 * Unlike a placement card, this one fetches its details when Information is tapped. The marking
 * buttons go in before Report, and only if the test can be evaluated.
 */
const termCard = (test: Assessment, actions: RowActions): ResourceCard => ({
  title: test.name,
  icon: 'images/Tests.png',
  status: test.isScheduled ? { label: 'Scheduled', tone: 'good' } : { label: 'Not scheduled', tone: 'neutral' },
  actions: [{ label: 'Information', icon: 'information', run: () => actions.openTermDetails(test) }],
  buttons: [
    { label: 'Preview', icon: 'eye', run: () => actions.preview(test) },
    { label: 'Print', icon: 'printer', run: () => actions.print(test) },
    ...(test.canBeEvaluated ? markingButtons(test, actions) : []),
    // The platform has no report for these assessments.
    { label: 'Report', icon: 'chart' },
  ],
})

/**
 * Evaluate and Upload depend on the same condition, so termCard adds both or neither.
 */
const markingButtons = (test: Assessment, actions: RowActions): CardAction[] => [
  { label: 'Evaluate', icon: 'pencil', run: () => actions.evaluate(test) },
  { label: 'Upload', icon: 'upload', run: () => actions.upload(test) },
]
