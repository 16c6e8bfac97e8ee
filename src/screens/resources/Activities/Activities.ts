// Not used by the app.
import { store } from '../../../base/store/store'
import { openAssignPage } from '../../../flows/assigning/openAssignPage'
import {
  type ChapterPicker,
  emptyChapterPicker,
  emptyConceptPicker,
  loadChapterPicker,
  loadConceptPicker,
  pickChapter,
  pickConcept,
} from '../../../flows/chapters/chapterPicker'
import { creatorFilter } from '../../../flows/contentLists/creatorFilter'
import { resetFilterIfFromHub } from '../../../flows/contentLists/listArrival'
import { openAssignmentPreview } from '../../../flows/evaluation/openAssignmentPreview'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { type Activity, storedActivities } from './Activities.data'
import { type ActivityActions, activitiesView } from './Activities.view'

/**
 * The filter and both pickers live as long as the module and are shared by the view and the
 * actions below.
 */
const filter = creatorFilter('activities')
let chapters = emptyChapterPicker('activities')
let concepts = emptyConceptPicker

page('Activities', { header: {}, view, ready: arrive })

/**
 * The filter is reset before redirectTo is overwritten, because the arrival is recognised by the
 * page that redirectTo still names. Usage tracking is not awaited, so it cannot hold up the list.
 */
async function arrive(): Promise<void> {
  store.set('previousPageName', 'Activities')
  resetFilterIfFromHub(filter)
  store.set('redirectTo', 'Activities')
  await functionToLoadChapters()
  void startApplicationUsageTracking('testpage.html')
}

/**
 * Called without activities for the first view, which then has no list. displayActivities passes
 * an array, possibly an empty one.
 */
function view(activities?: readonly Activity[]) {
  const subject = store.get('SubjectName')
  const menu = filter.menu(displayActivities)
  return activitiesView({ subject, chapters, concepts, filter: menu, isShared: filter.isShared(), activities }, actions)
}

const functionToLoadChapters = async () => functionToLoadActivitiesConcept(await loadChapterPicker('activities'))

/**
 * The concepts depend on the chapter, so they are loaded after it is set and before the list is
 * read.
 */
async function functionToLoadActivitiesConcept(picked: ChapterPicker): Promise<void> {
  chapters = picked
  concepts = await loadConceptPicker(chapters)
  await displayActivities()
}

async function displayActivities(): Promise<void> {
  // The narrowest choice wins. Chapter 170101 with concept 170101302 gives the concept, without
  // one the chapter, and with neither the empty string, which means the whole subject.
  const nodeId = concepts.selected?.value || chapters.topicId || ''
  const selection = { planId: chapters.planId, nodeId, createdBy: filter.createdBy() }
  // An undefined topicId gives an empty list without a query. An empty one does not, as it stands
  // for all chapters.
  draw(view(chapters.topicId === undefined ? [] : await storedActivities(selection)))
}

const actions: ActivityActions = {
  back: () => busy(() => returnTo('LessonandLearning')),
  chooseChapter: entry => busy(async () => functionToLoadActivitiesConcept(await pickChapter(chapters, entry))),
  // The chapter stays as it is, so the list is read again without reloading either picker.
  chooseConcept(entry) {
    concepts = pickConcept(concepts, entry)
    return busy(displayActivities)
  },
  refresh: () => busy(syncToServer),
  preview: activity => busy(() => redirectToActivityPreview(activity)),
  assign: activity => busy(() => redirectToActivityAssign(activity)),
}

/** Fetches the chosen creator's activities. The recommended ones arrive in no other way. */
async function syncToServer(): Promise<void> {
  // Comes first, so that a rejection leaves the stored activities and the drawn list untouched.
  // After the fetch the pickers are loaded anew as well.
  await requireNetwork()
  await filter.refresh()
  await functionToLoadChapters()
}

/**
 * Stores the activity's own id under assignmentId, whereas assigning stores the reference id under
 * the same key.
 */
function redirectToActivityPreview(activity: Activity): Promise<void> {
  store.set('assignmentId', activity.id)
  store.set('assignmentName', activity.name)
  store.set('NodeId', activity.nodeId)
  return openAssignmentPreview(activity, 'Activities')
}

function redirectToActivityAssign({ refId, name }: Activity): Promise<void> {
  store.set('assignmentId', refId)
  store.set('assignmentName', name)
  return openAssignPage({ kind: 'Assignment', assetId: refId, name }, 'Activities')
}
