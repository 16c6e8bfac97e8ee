import { type StoredKey, store } from '../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../base/text/messages'
import { busy } from '../../frame/lifecycle/busy'
import { toastFailure } from '../../frame/lifecycle/failures'
import { networkCheck } from '../../plugin/network'
import { CustomMessage } from '../../plugin/toast'
import type { FilterMenu } from '../../ui/lists/filterButton'
import { RefusedReply } from '../../webservice/zip'
import { isPrePrimary } from '../chapters/chapterPicker'
import { loadSharedOrTeacherCreatedActivitiesContents } from './activitySet'
import { sendSharedOrTeacherCreatedLessonPlansMetadataRequest, sendSharedOrTeacherCreatedTestsMetadataRequest } from './deviceStoredSets'
import { sendSharedOrTeacherCreatedContentMetadataRequest } from './resourceSet'

export const RECOMMENDED = 0
export const OWN = 1
export const SHARED = 2

export type CreatorChoice = typeof RECOMMENDED | typeof OWN | typeof SHARED

const STANDARD = 'standard'

/** How the filters of the content lists differ. */
interface FilterRules {
  choiceKey: StoredKey & `recommended${string}`
  creatorKey: StoredKey & `${string}CreatedBy`
  /** `CreatedBy` by choice. The platform spells it differently for each kind of content. */
  creators: readonly [recommended: string, own: string, shared: string]
  ownLabel(): string
  /** Fetches the set of this creator and replaces its stored rows. */
  fetchSet(createdBy: string): Promise<void>
  /** The recommended set does not come with the synchronisation. */
  fetchesRecommended?: boolean
}

function ownLessonsLabel(): string {
  if (isPrePrimary()) return 'My Weekly Plan'
  return store.get('classType') === 'Higher Secondary' ? 'My Concept' : 'My Lessons'
}

const rulesOf = {
  resources: {
    choiceKey: 'recommendedLearningResourceContent',
    creatorKey: 'LearningResourceCreatedBy',
    creators: [STANDARD, 'My', 'Shared'],
    ownLabel: () => 'My Resources',
    fetchSet: sendSharedOrTeacherCreatedContentMetadataRequest,
  },
  lessonPlans: {
    choiceKey: 'recommendedLessonPlanContent',
    creatorKey: 'lessonPlanCreatedBy',
    creators: [STANDARD, 'my', 'shared'],
    ownLabel: ownLessonsLabel,
    fetchSet: sendSharedOrTeacherCreatedLessonPlansMetadataRequest,
  },
  tests: {
    choiceKey: 'recommendedTestContent',
    creatorKey: 'TestCreatedBy',
    creators: [STANDARD, 'teacher', 'Shared'],
    ownLabel: () => 'My Tests',
    fetchSet: sendSharedOrTeacherCreatedTestsMetadataRequest,
  },
  activities: {
    choiceKey: 'recommendedActivityContent',
    creatorKey: 'ActivityCreatedBy',
    creators: [STANDARD, 'my', 'Shared'],
    ownLabel: () => 'My Activities',
    fetchSet: loadSharedOrTeacherCreatedActivitiesContents,
    fetchesRecommended: true,
  },
} satisfies Record<string, FilterRules>

type FilteredList = keyof typeof rulesOf

export interface CreatorFilter {
  list: FilteredList
  choice(): CreatorChoice
  isShared(): boolean
  /** `CreatedBy` of the rows to list. */
  createdBy(): string
  reset(): void
  /** The data of the filter button. Another choice stores it, refreshes its set, and then calls `showList`. */
  menu(showList: () => Promise<unknown>): FilterMenu<CreatorChoice>
  /** Fetches and stores the chosen set. Offline or after a failure the stored rows stay, so it never rejects. */
  refresh(): Promise<void>
  /** Refreshes an own or shared set, then calls `load`. Offline it shows a toast instead. */
  reloadAfterSync(load: () => Promise<unknown>): Promise<void>
}

/** The choice between recommended, own and shared content. All its state is in the store. */
export function creatorFilter(list: FilteredList): CreatorFilter {
  const { choiceKey, creatorKey, creators, ownLabel, fetchSet, fetchesRecommended }: FilterRules = rulesOf[list]

  const choice = () => ([OWN, SHARED] as const).find(id => id === Number(store.get(choiceKey))) ?? RECOMMENDED

  function createdBy(): string {
    if (!store.get(creatorKey)) store.set(creatorKey, STANDARD)
    return store.get(creatorKey)
  }

  function storeChoice(id: CreatorChoice): void {
    store.set(choiceKey, id)
    store.set(creatorKey, creators[id])
    store.set('hasContentSetFailed', '')
  }

  async function refresh(): Promise<void> {
    if (choice() === RECOMMENDED && !fetchesRecommended) return
    const isFetched = (await networkCheck()) && (await fetchChosenSet())
    store.set('hasContentSetFailed', isFetched ? '' : '1')
  }

  async function fetchChosenSet(): Promise<boolean> {
    try {
      await fetchSet(createdBy())
      return true
    } catch (failure) {
      if (!(failure instanceof RefusedReply)) toastFailure(failure)
      return false
    }
  }

  async function filterItemClick(id: CreatorChoice, showList: () => Promise<unknown>): Promise<void> {
    if (store.get(choiceKey) === String(id)) return
    await busy(async () => {
      storeChoice(id)
      await (id === RECOMMENDED ? showList() : refreshAndShow(showList))
    })
  }

  async function refreshAndShow(showList: () => Promise<unknown>): Promise<void> {
    await refresh()
    await showList()
  }

  async function reloadAfterSync(load: () => Promise<unknown>): Promise<void> {
    if (choice() !== RECOMMENDED && !(await networkCheck())) return CustomMessage(ERROR_NETWORK_NOT_AVAILABLE)
    await refresh()
    await load()
  }

  return {
    list,
    choice,
    isShared: () => choice() === SHARED,
    createdBy,
    reset: () => storeChoice(RECOMMENDED),
    menu: showList => ({
      choices: [
        { id: RECOMMENDED, label: 'Recommended', icon: 'trophy' },
        { id: OWN, label: ownLabel(), icon: 'person' },
        { id: SHARED, label: 'Shared', icon: 'send' },
      ],
      selected: choice(),
      choose: id => filterItemClick(id, showList),
      retry: store.get('hasContentSetFailed') ? () => busy(() => refreshAndShow(showList)) : undefined,
    }),
    refresh,
    reloadAfterSync,
  }
}
