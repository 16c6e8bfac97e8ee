/*
 * Runs the lesson preview page: reads the plan, works out its stages and draws the one that is
 * open. Arrival and a synchronisation with new data both go through `getLessonPlanDetails`, which
 * reads the database again. A tap on a stage or a changed download state goes straight to
 * `displayLessonResourceData`, which redraws from memory. `shown` holds what was drawn last, and
 * the stored `activeStageId` keeps the open stage across visits.
 */
import { META_DATA_PACKAGE_DOWNLOADED } from '../../../base/codes/downloadStates'
import { readSettings } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { creatorFilter, RECOMMENDED } from '../../../flows/contentLists/creatorFilter'
import { calculateRunningClassTime } from '../../../flows/liveClass/classCountdown'
import { fetchMissingPictures } from '../../../flows/resources/lessonImages'
import type { DownloadChange } from '../../../flows/resources/resourceDetails'
import { synchronisation } from '../../../flows/sync/synchronisation'
import { busy } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { returnTo } from '../../../frame/navigation/navigation'
import { startApplicationUsageTracking } from '../../../frame/usage/usage'
import { informationPopup } from '../../../ui/dialogs/informationPopup'
import { readLesson, type StoredLesson } from './LessonPreview.data'
import { lessonPreviewView, type ShownLesson } from './LessonPreview.view'
import { lessonInformation } from './lessonInformation'
import { distinctStages, type Stage, titledStages } from './lessonStages'
import { assignAll, downloadHooks, shareResource, viewResource } from './resourceActions'
import { stageResourceRow } from './stageResourceRow'

interface Lesson extends StoredLesson {
  /** Undefined for a plan without stages, whose resources form one list. */
  stages: readonly Stage[] | undefined
}

const filter = creatorFilter('lessonPlans')
/**
 * A synchronisation without new data leaves the page as it is.
 */
const sync = synchronisation({ showPage: async hasNewData => (hasNewData ? filter.reloadAfterSync(getLessonPlanDetails) : undefined) })
/**
 * Read once when the module loads, so the class type must be stored by then.
 */
const isPrePrimary = store.get('classType') === 'Pre-KG'
const chapterLabel = isPrePrimary ? 'Theme:' : 'Chapter:'

/**
 * Undefined until a lesson has been drawn; download changes that come earlier are ignored.
 */
let shown: { lesson: Lesson; stage: Stage | undefined } | undefined

page('LessonPreview', { header: { sync: sync.start }, on: { ...sync.on, ...downloadHooks, updateActivityUI }, view, ready: arrive })

async function arrive(): Promise<void> {
  store.set('isInClassQuizOnProgress', 'NO')
  store.set('redirectTo', 'LessonPreview')
  // Not awaited, so the lesson is drawn without waiting for its pictures.
  fetchMissingPictures()
  await getLessonPlanDetails()
  void startApplicationUsageTracking('lessonPlan.html')
}

async function getLessonPlanDetails(): Promise<void> {
  const stored = await readLesson(store.get('lessonPlanAssetId'))
  // A plan without a row leaves the stored name untouched.
  if (stored.name !== undefined) store.set('LessonPlanAssetName', stored.name)
  const stages = stagesOf(stored)
  // Opens the stage that was open last if the plan still has it, otherwise the first. A plan
  // without stages gives undefined.
  displayLessonResourceData({ ...stored, stages }, stages?.find(({ code }) => code === store.get('activeStageId')) ?? stages?.[0])
}

function stagesOf({ metadata }: StoredLesson): Stage[] | undefined {
  // With `isZORVThemeRequired` set, blank stages are dropped.
  const keepsBlankStages = !readSettings().isZORVThemeRequired
  const records = distinctStages(metadata?.stages.filter(({ isBlank }) => keepsBlankStages || !isBlank) ?? [])
  // Undefined and an empty list mean different things: undefined shows all resources as one list,
  // while an empty list, left when no code gets a title, shows none.
  return records.length ? titledStages(records, { classType: store.get('classType'), className: store.get('ClassName') }) : undefined
}

/** Draws the lesson with this stage open, from memory, so that its text and its resources change together. */
function displayLessonResourceData(lesson: Lesson, stage: Stage | undefined): void {
  shown = { lesson, stage }
  if (stage) store.set('activeStageId', stage.code)
  const resources = lesson.resources.filter(({ stageCode }) => !lesson.stages || stageCode === stage?.code)
  // The teacher's own plans and those shared by a colleague get no share buttons.
  const share = ['my', 'shared'].includes(store.get('lessonPlanCreatedBy')) ? undefined : shareResource
  const offersAssignAll = filter.choice() === RECOMMENDED && lesson.resources.length > 0
  draw(
    view({
      name: lesson.name ?? '',
      stages: lesson.stages ?? [],
      stage,
      rows: resources.map(resource => stageResourceRow(resource, { view: viewResource, share })),
      openStage: code =>
        displayLessonResourceData(
          lesson,
          lesson.stages?.find(each => each.code === code),
        ),
      assignAll: offersAssignAll ? () => assignAll(lesson.resources) : undefined,
      showInformation: () => PopUp(lesson),
    }),
  )
  // Runs only if the open stage has resources, and the drawing does not wait for it.
  if (resources.length) void calculateRunningClassTime()
}

function updateActivityUI({ table, assetId, isShared = false, state }: DownloadChange): void {
  if (!shown || table !== 'LessonResources') return
  // `isShared` must match as well as the asset id, so a colleague's resource is told apart from
  // another with the same id. An asset that stands in several stages is updated in each of them.
  const resources = shown.lesson.resources.map(resource =>
    resource.assetId === assetId && resource.isShared === isShared
      ? { ...resource, isDownloaded: state === META_DATA_PACKAGE_DOWNLOADED }
      : resource,
  )
  // Goes through the normal drawing, which also replaces `shown`, so the next change builds on
  // this one.
  displayLessonResourceData({ ...shown.lesson, resources }, shown.stage)
}

/**
 * Without a lesson it gives just the title and the way back, for the time before the data is read.
 */
function view(lesson?: ShownLesson) {
  // Not `BackPage`, which the profile overwrites. No other page opens a lesson.
  const back = () => busy(() => returnTo('LessonPlans'))
  return lessonPreviewView({ chapterLabel, chapter: store.get('chapterName'), isPrePrimary, lesson, back })
}

function PopUp(lesson: StoredLesson): void {
  const place = { className: store.get('ClassName'), subject: store.get('SubjectName'), chapterLabel, chapter: store.get('chapterName') }
  informationPopup('Lesson Information', lessonInformation(place, lesson))
}
