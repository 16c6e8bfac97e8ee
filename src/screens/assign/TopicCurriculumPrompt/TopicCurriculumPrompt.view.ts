/*
 * Turns a `CatalogueState` into the catalogue page: selectors on top, the chapters beside them,
 * and the filtered assets with a menu on each row. It changes nothing itself; every choice goes to
 * `CatalogueActions`, and the page is drawn again from the state that follows. The tabs, the rows'
 * creator pictures and `passesFilter` work with the same stored values, so these strings have to
 * agree.
 */
import { html, nothing } from 'lit-html'
import { catalogueKinds, type WorkType, workTypes } from '../../../flows/catalogue/catalogueKinds'
import { searchField } from '../../../ui/forms/searchField'
import { selector } from '../../../ui/forms/selector'
import { type SubjectActions, type SubjectChoice, subjectSelectors } from '../../../ui/forms/subjectSelectors'
import { tabs } from '../../../ui/forms/tabs'
import { subPage } from '../../../ui/layout/subPage'
import { type ChapterEntry, withChapterColumn } from '../../../ui/lists/chapterColumn'
import { filteredList } from '../../../ui/lists/filteredList'
import { type MenuEntry, rowMenuButton } from '../../../ui/lists/rowMenu'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { type IconName, icon } from '../../../ui/pictures/icons'
import { resourceIcon } from '../../../ui/resources/resourceIcons'
import { type AssetFilter, assignedLabel, passesFilter } from './assetFilter'
import type { Asset } from './TopicCurriculumPrompt.data'
import './TopicCurriculumPrompt.css'

/**
 * `assets` holds the whole list of the chosen chapter. The filter is applied only while drawing,
 * so changing it needs no new reading.
 */
export interface CatalogueState {
  choice: SubjectChoice
  type: WorkType
  /** Undefined until they are read, like `assets`. */
  chapters?: readonly ChapterEntry[]
  chapter: ChapterEntry
  assets?: readonly Asset[]
  /** The last request for them has failed, so that none stored does not mean that there are none. */
  hasFailed?: boolean
  filter: AssetFilter
}

export interface CatalogueActions extends SubjectActions {
  chooseType(type: WorkType): unknown
  chooseChapter(chapter: ChapterEntry): unknown
  changeFilter(change: Partial<AssetFilter>): unknown
  preview(asset: Asset): unknown
  assign(asset: Asset): unknown
  manage(asset: Asset): unknown
  /** Fetches the catalogue again after a failure. */
  retry(): unknown
  back(): unknown
}

/**
 * The values are stored as they stand and compared literally in `passesFilter`; changing one here
 * alone would leave its tab without matches.
 */
const assignedStates = [
  { value: 'all', label: 'All' },
  { value: '.assignedTopic', label: 'Assigned' },
  { value: '.unAssignedTopic', label: 'Unassigned' },
] as const

/**
 * Has a name of its own because `assetRow` also falls back to it.
 */
const SHARED = { value: 'Shared', label: 'Shared', picture: 'send' } as const
/**
 * `value` is what an asset has in `createdBy`, and `label` is what the teacher reads: "Pedagogist"
 * appears as "Recommended".
 */
const creators = [
  SHARED,
  { value: 'Pedagogist', label: 'Recommended', picture: 'trophy' },
  { value: 'Me', label: 'Self-Created', picture: 'person' },
] as const satisfies { value: string; label: string; picture: IconName }[]
/**
 * "All" is only a tab and no creator, so it is kept out of the list in which `assetRow` looks up
 * pictures.
 */
const creatorTabs = [{ value: 'all', label: 'All' } as const, ...creators]

/**
 * A failed request shows the retry notice only if there are no assets; stored ones are listed in
 * spite of it. Assets that are still undefined draw neither a list nor a notice, so "Nothing to
 * assign here" does not flash up during the loading.
 */
export const catalogueView = ({ choice, type, chapters, chapter, assets, hasFailed, filter }: CatalogueState, actions: CatalogueActions) =>
  subPage({
    title: html`<span class="catalogue-title">${resourceIcon(catalogueKinds[type].picture)}${type}</span>`,
    back: actions.back,
    content: html`
      <div class="catalogue-selectors">
        ${subjectSelectors(choice, actions)}
        ${selector({ label: 'Type', items: workTypes, selected: type, nameOf: each => catalogueKinds[each].label, choose: actions.chooseType })}
      </div>
      ${withChapterColumn(
        { chapters, selected: chapter, choose: actions.chooseChapter },
        html`${filters(filter, actions)}${hasFailed && !assets?.length ? unavailableList(actions.retry) : assets ? assetList(assets, filter, actions) : nothing}`,
      )}`,
  })

/**
 * Each control passes on just its own part of the filter, and the receiver merges it with the
 * rest.
 */
const filters = ({ assigned, creator, search }: AssetFilter, { changeFilter }: CatalogueActions) => html`
  <div class="asset-filters">
    ${tabs({ label: 'Assigned or not', items: assignedStates, selected: assigned, choose: value => changeFilter({ assigned: value }) })}
    ${tabs({ label: 'Creator', items: creatorTabs, selected: creator, choose: value => changeFilter({ creator: value }) })}
    ${searchField({ text: search, change: text => changeFilter({ search: text }) })}
  </div>`

const assetList = (assets: readonly Asset[], filter: AssetFilter, actions: CatalogueActions) =>
  filteredList({
    className: 'assets',
    items: assets,
    // Receives every asset of the chapter, so a row's place in the list does not depend on the
    // filter.
    passes: asset => passesFilter(asset, filter),
    row: asset => assetRow(asset, actions),
    empty: noAssets(assets.length > 0),
  })

/**
 * `isFiltered` says that the chapter has assets, so only the filter or the search can have emptied
 * the list. With no assets at all, the advice is to choose something else.
 */
const noAssets = (isFiltered: boolean) =>
  emptyState({
    picture: emptyShelf,
    ...(isFiltered
      ? { title: 'Nothing matches', text: 'Try another filter or search.' }
      : { title: 'Nothing to assign here', text: 'Choose another chapter, subject or type.' }),
  })

function assetRow(asset: Asset, actions: CatalogueActions) {
  // A creator outside the list, such as "Vendor", gets the picture and label of "Shared".
  const { label, picture } = creators.find(({ value }) => value === asset.createdBy) ?? SHARED
  return html`
    <span class="creator" role="img" aria-label=${label} title=${label}>${icon(picture)}</span>
    <div><h3>${asset.name}</h3>${asset.scheduleCount ? html`<small>${assignedLabel(asset)}</small>` : nothing}</div>
    ${rowMenuButton(asset.name, () => menuEntries(asset, actions))}`
}

/**
 * Built when the row's button asks for it, through the function that `assetRow` hands over.
 */
const menuEntries = (asset: Asset, { preview, assign, manage }: CatalogueActions): MenuEntry[] => [
  { label: 'Preview', icon: 'eye', run: () => preview(asset) },
  { label: 'Assign', icon: 'send', run: () => assign(asset) },
  { label: 'Manage', icon: 'sliders', run: () => manage(asset) },
]
