/*
 * Runs the lesson plan list: arriving loads the chapter picker, stores the picked chapter, then
 * queries and draws its plans. A new pick takes the same path through showChapter, while a change
 * of filter only repeats the query. The picker is kept in the module between these steps, and
 * pages opened from here learn the lesson and subject through keys in the store.
 */
import { isZORVThemeRequired } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import {
  type ChapterPicker,
  emptyChapterPicker,
  isPrePrimary,
  loadChapterPicker,
  subjectOrThemeName,
} from '../../../flows/chapters/chapterPicker'
import { creatorFilter } from '../../../flows/contentLists/creatorFilter'
import { listArrival, pickInList } from '../../../flows/contentLists/listArrival'
import { launchFromLessonPlans } from '../../../flows/timetable/openPeriod'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { openWebAppFromList } from '../../../frame/navigation/handOff'
import { redirect, returnTo } from '../../../frame/navigation/navigation'
import { type LessonPlan, plansOfChapter, subjectIdOf } from './LessonPlans.data'
import { lessonPlansView, type PlanActions } from './LessonPlans.view'

const filter = creatorFilter('lessonPlans')
const arrival = listArrival({
  page: 'LessonPlans',
  filter,
  usage: 'lessonPlan.html',
  load: functionToLoadLessonPlan,
  beforeSync: () => store.set('previousPageName', 'LessonPlans'),
})

/**
 * Shared by the drawing and picking functions, so it must be replaced before anything is redrawn.
 * It starts empty, because the page is drawn once before the chapters are loaded.
 */
let picker = emptyChapterPicker('lessonPlans')

page('LessonPlans', { header: { sync: arrival.sync }, on: arrival.on, view, ready: arrival.arrive })

/**
 * Undefined plans mean that the list is still loading, an empty array that it has none. The filter
 * menu needs both a loaded list and a chapter to filter.
 */
function view(plans?: readonly LessonPlan[]) {
  const menu = plans && picker.entries.length ? filter.menu(displayLessonPlans) : undefined
  const place = { title: subjectOrThemeName(), classType: store.get('classType'), isPrePrimary: isPrePrimary(), picker }
  return lessonPlansView({ ...place, filter: menu, plans, openWebApp: openWebAppFromList() }, actions)
}

async function functionToLoadLessonPlan(): Promise<void> {
  await showChapter(await loadChapterPicker('lessonPlans'))
}

/**
 * The order matters: the query takes its topic from the new picker, and the title is read from the
 * store, so the subject is stored before drawing.
 */
async function showChapter(picked: ChapterPicker): Promise<void> {
  picker = picked
  if (isPrePrimary()) await storePrePrimarySubject(picker)
  await displayLessonPlans()
}

/** The dashboard names only the theme, but the lesson and the assign page need the subject and a chapter name. */
async function storePrePrimarySubject({ selected }: ChapterPicker): Promise<void> {
  // The chapter name is stored even when nothing is selected, whereas the subject keys then keep
  // their values.
  store.set('chapterName', subjectOrThemeName())
  if (!selected) return
  store.set('subjectId', selected.value)
  store.set('SubjectName', selected.title)
  store.set('classSubjectId', await subjectIdOf(selected.value))
}

async function displayLessonPlans(): Promise<void> {
  const createdBy = filter.createdBy()
  // Without a topic an empty list is drawn directly, so the page does not stay in its loading
  // state.
  draw(view(picker.topicId ? await plansOfChapter(picker.topicId, createdBy) : []))
}

const actions: PlanActions = {
  back: () => busy(() => returnTo('LessonandLearning')),
  pick: entry => busy(async () => showChapter(await pickInList(picker, entry, filter))),
  preview: plan => busy(() => previewClick(plan)),
  openChapterPlan: () => busy(() => redirect('ChapterPlan')),
}

/** With the classic theme, a lesson whose period runs opens as a class. */
async function previewClick(plan: LessonPlan): Promise<void> {
  const { id, name, scheduleDetailId } = plan
  // Here and not on the lesson's page, which keeps its stage when the teacher comes back from a preview.
  store.set('activeStageId', '')
  // A true result means that the class is already opening. Returning here keeps the preview's keys
  // from overwriting those of the class.
  if (!isZORVThemeRequired && (await launchFromLessonPlans(plan))) return
  // These keys must be in the store before the redirect, since the redirect itself passes only the
  // page name.
  store.set('scheduleDetailId', scheduleDetailId)
  store.set('lessonPlanAssetId', id)
  store.set('LessonPlanAssetName', name)
  store.set('ResSharMode', isZORVThemeRequired ? 'Launch' : 'Preview')
  store.set('BackPage', 'LessonPlans')
  await redirect('LessonPreview')
}
