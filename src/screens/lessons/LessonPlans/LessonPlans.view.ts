/*
 * Draws the lesson plans of a chapter from the state and callbacks it is given, and keeps no state
 * of its own. The topic picker goes in as the page's controls; the content holds the heading with
 * its plan button, the list, and the web app and filter buttons if they are given. The filter's
 * choice decides three things together: the subtitle, the text for an empty list and whether rows
 * name the sharer.
 */
import { html, nothing } from 'lit-html'
import type { ChapterPicker } from '../../../flows/chapters/chapterPicker'
import { type CreatorChoice, OWN, RECOMMENDED, SHARED } from '../../../flows/contentLists/creatorFilter'
import { type PickerEntry, topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { type FilterMenu, filterButton } from '../../../ui/lists/filterButton'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { webAppButton } from '../../../ui/lists/webAppButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import { iconButton } from '../../../ui/resources/resourceCard'
import { sharedByAction } from '../../../ui/resources/sharedBy'
import type { LessonPlan } from './LessonPlans.data'
import './LessonPlans.css'

interface LessonPlansPage {
  title: string
  classType: string
  isPrePrimary: boolean
  picker: ChapterPicker
  /** Undefined while there is nothing to filter. */
  filter: FilterMenu<CreatorChoice> | undefined
  /** Undefined until they are loaded. */
  plans: readonly LessonPlan[] | undefined
  /**
   * Left undefined to draw the page without the web app button.
   */
  openWebApp: (() => unknown) | undefined
}

export interface PlanActions {
  back(): unknown
  pick(entry: PickerEntry): unknown
  preview(plan: LessonPlan): unknown
  openChapterPlan(): unknown
}

/**
 * Class types that are not listed fall back to "mins" in `lessonPlansView`, so 40 reads "40 mins"
 * in a primary class, while 5 reads "5 days" in Pre-KG.
 */
const durationUnits: Partial<Record<string, string>> = { 'Pre-KG': 'days', 'Higher Secondary': 'periods' }

/**
 * Needs a text for each `CreatorChoice`, because the selected choice indexes it directly.
 */
const emptyTexts = {
  [RECOMMENDED]: 'The school has added no plans here.',
  [OWN]: 'You have added no plans of your own here.',
  [SHARED]: 'No colleague has shared plans with you here.',
}

export function lessonPlansView(page: LessonPlansPage, actions: PlanActions) {
  const { title, classType, isPrePrimary, picker, filter, plans, openWebApp } = page
  const isHigherSecondary = classType === 'Higher Secondary'
  // Without a filter there is no selection to read, so the list counts as recommended: no sharer
  // buttons, and the school's text if it is empty.
  const choice = filter?.selected ?? RECOMMENDED
  const rows = plans?.map(plan => planRow(plan, { unit: durationUnits[classType] ?? 'mins', showsSharer: choice === SHARED }, actions))
  // Called only once `plans` is loaded, so loading shows a blank area instead of "No plans yet".
  // Rows win over `retry`; an empty list with `retry` set is reported as unavailable, not as
  // empty.
  function list() {
    if (rows?.length) return html`<ul class="lesson-plans">${rows}</ul>`
    return filter?.retry
      ? unavailableList(filter.retry)
      : emptyState({ picture: emptyShelf, title: 'No plans yet', text: emptyTexts[choice] })
  }
  return subPage({
    title,
    subtitle: filter?.choices.find(({ id }) => id === choice)?.label,
    back: actions.back,
    controls: topicPicker(picker, actions.pick),
    content: html`
      <div class="plans-heading">
        <h2>${isPrePrimary ? 'Weekly Plan' : isHigherSecondary ? 'Concept Plans' : 'Lesson Plans'}</h2>
        <button ?disabled=${!picker.topicId} @click=${() => actions.openChapterPlan()}>
          ${icon('document')}${isPrePrimary ? 'Theme Plan' : 'Chapter Plan'}
        </button>
      </div>
      ${plans ? list() : nothing}
      ${openWebApp && webAppButton(openWebApp)}
      ${filter && filterButton(filter)}`,
  })
}

const planRow = (plan: LessonPlan, { unit, showsSharer }: { unit: string; showsSharer: boolean }, { preview }: PlanActions) => html`
  <li>
    <div>
      <h3>${plan.name}</h3>
      <p>${icon('clock')}${plan.duration} ${unit}</p>
    </div>
    ${showsSharer ? iconButton(sharedByAction(plan.sharer), plan.name) : nothing}
    <button class="main" aria-description=${plan.name} @click=${() => preview(plan)}>Preview</button>
  </li>`
