// Not used by the app.
import { html, nothing } from 'lit-html'
import { type PickerEntry, type TopicPicker, topicPicker } from '../../../ui/forms/topicPicker'
import { subPage } from '../../../ui/layout/subPage'
import { type FilterMenu, filterButton } from '../../../ui/lists/filterButton'
import { refreshable } from '../../../ui/lists/pullToRefresh'
import { unavailableList } from '../../../ui/lists/unavailableList'
import { emptyState } from '../../../ui/notices/notice'
import { emptyShelf } from '../../../ui/pictures/covers'
import { cardList, type ResourceCard } from '../../../ui/resources/resourceCard'
import { sharedByAction } from '../../../ui/resources/sharedBy'
import type { Activity } from './Activities.data'

/**
 * Generic because the view does not care what the filter's choices are. It just compares their ids
 * with the selected one.
 */
interface ActivitiesPage<Choice> {
  subject: string
  chapters: TopicPicker
  concepts: TopicPicker
  filter: FilterMenu<Choice>
  isShared: boolean
  /** Undefined until they are loaded. */
  activities?: readonly Activity[]
}

export interface ActivityActions {
  back(): unknown
  chooseChapter(entry: PickerEntry): unknown
  chooseConcept(entry: PickerEntry): unknown
  /**
   * Returns a promise, unlike the other actions, which may return anything.
   */
  refresh(): Promise<unknown>
  preview(activity: Activity): unknown
  assign(activity: Activity): unknown
}

/**
 * Puts the page together from what it is given. Loaded activities appear as cards. An empty list
 * shows a retry notice if the filter offers one, and the empty shelf otherwise.
 */
export function activitiesView<Choice>(page: ActivitiesPage<Choice>, actions: ActivityActions) {
  const { subject, chapters, concepts, filter, isShared, activities } = page
  // Stays undefined until the activities are loaded, which leaves the content out. An empty array
  // is a loaded list and gets a notice inside the refreshable area, so it can still be pulled.
  const cards = activities?.map(activity => activityCard(activity, isShared, actions))
  // The filter button sits beside the page and not in it. It is left out when the subject has no
  // chapters.
  return html`
    ${subPage({
      title: subject || 'Activity',
      subtitle: filter.choices.find(({ id }) => id === filter.selected)?.label,
      back: actions.back,
      controls: [topicPicker(chapters, actions.chooseChapter), topicPicker(concepts, actions.chooseConcept)],
      content:
        cards &&
        refreshable({
          content: cards.length ? cardList(cards) : filter.retry ? unavailableList(filter.retry) : noActivities(),
          refresh: actions.refresh,
        }),
    })}
    ${chapters.entries.length ? filterButton(filter) : nothing}`
}

const noActivities = () =>
  emptyState({ picture: emptyShelf, title: 'No activities here yet', text: 'Pull down to fetch the latest from your school.' })

/**
 * Names the sharer just while the shared set is chosen. Both buttons pass on the whole activity,
 * because previewing and assigning use different ids of it.
 */
const activityCard = (activity: Activity, isShared: boolean, { preview, assign }: ActivityActions): ResourceCard => ({
  title: activity.name,
  icon: 'images/Homeworks.png',
  actions: isShared ? [sharedByAction(activity.sharer)] : [],
  buttons: [
    { label: 'Preview', icon: 'eye', run: () => preview(activity) },
    { label: 'Assign', icon: 'send', run: () => assign(activity) },
  ],
})
