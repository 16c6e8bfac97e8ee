/*
 * Lays out the page of learning resources from plain data and callbacks, and holds no state of its
 * own. The filter's choice decides both the subtitle and the words for an empty list, and
 * undefined props leave out their controls.
 */
import { html, nothing } from 'lit-html'
import { type CreatorChoice, OWN, RECOMMENDED, SHARED } from '../../../flows/contentLists/creatorFilter'
import { type PickerEntry, type TopicPicker, topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { type FilterMenu, filterButton } from '../../../ui/lists/filterButton'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { webAppButton } from '../../../ui/lists/webAppButton'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { icon } from '../../../ui/pictures/icons'
import { type ChapterDownloadButton, chapterDownloadButton } from '../../../ui/resources/chapterDownloadButton'
import { cardList, type ResourceCard } from '../../../ui/resources/resourceCard'

/** A control whose data or action is undefined is not drawn. */
interface LearningResources {
  title: string
  picker: TopicPicker
  /**
   * Also carries the selected choice and, if the list could not be had, a retry action.
   */
  filter: FilterMenu<CreatorChoice> | undefined
  /** Undefined until the list is loaded. */
  cards: readonly ResourceCard[] | undefined
  chapterDownload: ChapterDownloadButton | undefined
  back(): unknown
  pick(entry: PickerEntry): unknown
  openDisclaimer: (() => unknown) | undefined
  openWebApp: (() => unknown) | undefined
}

/**
 * Keyed by the creator choice, so a new choice needs an entry here for its subtitle and its empty
 * notice.
 */
const texts = {
  [RECOMMENDED]: { subtitle: 'Learning Resources', empty: 'The school has added no resources here.' },
  [OWN]: { subtitle: 'My Resources', empty: 'You have added no resources of your own here.' },
  [SHARED]: { subtitle: 'Shared Resources', empty: 'No colleague has shared resources with you here.' },
}

/**
 * A missing filter counts as RECOMMENDED, so the page reads "Learning Resources" before the list
 * is loaded and wherever there is no plan.
 */
export function learningResourcesView(props: LearningResources) {
  const { title, picker, filter, cards, chapterDownload, back, pick, openDisclaimer, openWebApp } = props
  const { subtitle, empty } = texts[filter?.selected ?? RECOMMENDED]
  // Called only for a loaded list of length 0. If the filter has a retry, the list is reported as
  // unavailable, since saying that nothing was added could then be untrue. Undefined cards reach
  // neither notice.
  const withoutResources = () =>
    filter?.retry ? unavailableList(filter.retry) : emptyState({ picture: emptyShelf, title: 'No resources yet', text: empty })
  return subPage({
    title,
    subtitle,
    back,
    actions: html`${openDisclaimer ? disclaimerButton(openDisclaimer) : nothing}${chapterDownload ? chapterDownloadButton(chapterDownload) : nothing}`,
    controls: topicPicker(picker, pick),
    content: html`
      ${cards && (cards.length ? cardList(cards) : withoutResources())}
      ${openWebApp && webAppButton(openWebApp)}
      ${filter && filterButton(filter)}`,
  })
}

const disclaimerButton = (open: () => unknown) =>
  html`<button class="picture-button" aria-label="Content Disclaimer" title="Content Disclaimer" @click=${() => open()}>${icon('information')}</button>`
