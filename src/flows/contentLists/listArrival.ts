import type { PageName } from '../../base/pages'
import { store } from '../../base/store/store'
import { startApplicationUsageTracking } from '../../frame/usage/usage'
import type { UsagePage } from '../../frame/usage/usageModules'
import type { PickerEntry } from '../../ui/forms/topicPicker'
import { recordActivity } from '../account/session'
import { type ChapterPicker, pickChapter } from '../chapters/chapterPicker'
import { leaveGoneSubject } from '../classes/goneSubject'
import { type SyncHooks, synchronisation } from '../sync/synchronisation'
import type { CreatorFilter } from './creatorFilter'

interface ContentListPage extends SyncHooks {
  page: PageName
  filter: CreatorFilter
  /** Loads the picker and the list, and draws them. */
  load(): Promise<unknown>
  /** The module under which the time on this page is tracked. */
  usage?: UsagePage
  /** Stores the time of the teacher's last activity. By default it asks the server for the time. */
  recordVisit?(): Promise<unknown>
  refreshesSetAfterSync?: boolean
  demandsOverdueSync?: boolean
}

/** What the lists of a subject share: the steps when the page opens, and the synchronisation that reloads the list. */
export function listArrival(list: ContentListPage) {
  const { page, filter, usage, recordVisit = recordActivity, refreshesSetAfterSync = true, demandsOverdueSync = true } = list
  let isLoaded = false

  async function load(): Promise<void> {
    isLoaded = true
    await list.load()
  }

  async function showPage(hasNewData: boolean): Promise<void> {
    if (hasNewData && (await leaveGoneSubject())) return
    if (hasNewData) await (refreshesSetAfterSync ? filter.reloadAfterSync(load) : load())
    // A demanded synchronisation ran instead of the first load.
    if (!isLoaded) await load()
  }

  const { start, demandIfOverdue, on } = synchronisation({ ...list, showPage })

  async function arrive(): Promise<void> {
    resetFilterIfFromHub(filter)
    store.set('redirectTo', page)
    store.set('isSyncClicked', '0')
    if (!(demandsOverdueSync && (await demandIfOverdue()))) await load()
    // Both may wait for the server, so they follow the list and do not block the page.
    recordVisit().catch(warn)
    if (usage) startApplicationUsageTracking(usage).catch(warn)
  }

  return { arrive, sync: start, on }
}

/** Stores the picker's choice. In a pre-primary class that is another subject, whose own or shared set is fetched. */
export async function pickInList(picker: ChapterPicker, entry: PickerEntry, filter: CreatorFilter): Promise<ChapterPicker> {
  const picked = await pickChapter(picker, entry)
  if (picked.planId !== picker.planId) await filter.refresh()
  return picked
}

/** An arrival from the hub starts with the recommended content. Call it before overwriting `redirectTo`. */
export function resetFilterIfFromHub(filter: CreatorFilter): void {
  if (store.get('redirectTo') !== 'LessonandLearning') return
  filter.reset()
  if (filter.list === 'resources') store.set('LearningResourceWorkBookType', 'Ebook')
}

const warn = (error: unknown) => console.warn('A step of the arrival failed:', error)
