// The controls of a resource's row.

import { fileTypeIcons, getFileTypeClass } from '../../../base/files/fileTypeClasses'
import { store } from '../../../base/store/store'
import { NETWORK_IS_NOT_AVAILABLE } from '../../../base/text/messages'
import { openAssignmentPreview } from '../../../flows/evaluation/openAssignmentPreview'
import { isTaughtLive } from '../../../flows/liveClass/classHeading'
import { resourceMessage } from '../../../flows/liveClass/classMessages'
import { LIVE_CLASS } from '../../../flows/liveClass/classPreviews'
import type { ClassQuiz } from '../../../flows/liveClass/classQuiz'
import { sendToStudents, stopIfLeaving } from '../../../flows/liveClass/classSending'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { launchDocument } from '../../../flows/resources/launchDocument'
import { openTestPreview } from '../../../flows/tests/openTestPreview'
import { busy } from '../../../frame/lifecycle/busy'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import type { ResourceRow } from '../../../ui/lessons/resourceRows'

/**
 * Of the whole quiz this row needs two abilities: asking whether a report exists, and launching a
 * test.
 */
type Quiz = Pick<ClassQuiz, 'hasReport' | 'launch'>

const workIcons = {
  test: 'images/Tests.png',
  assignment: 'images/Homeworks.png',
  offlineActivity: 'images/Homeworks.png',
  labActivity: 'images/LabActivities.png',
} as const

export function resourceRow(resource: PeriodResource, quiz: Quiz): ResourceRow {
  const { name, kind, path } = resource
  const hasReport = quiz.hasReport(resource)
  // An assignment, an offline activity and a lab activity get no launch action, so `run` is
  // undefined for them whichever label is chosen below.
  const run = kind === 'resource' || kind === 'test' ? () => launchResource(resource, quiz) : undefined
  // A report changes the label and the icon but not the action: tapping Report on a test still
  // ends in `quiz.launch`.
  const launch = hasReport ? ({ label: 'Report', icon: 'chart', run } as const) : ({ label: 'Launch', icon: 'send', run } as const)
  const view = { label: 'View', icon: 'eye', run: kind === 'offlineActivity' ? undefined : () => viewResource(resource) } as const
  // The icon of a file follows its last extension in lower case, so "notes/Leaf.PDF" is looked up
  // as ".pdf". Outside a live lesson the second control appears for a resource that has a report,
  // and otherwise View stands alone.
  return {
    name,
    icon: kind === 'resource' ? fileTypeIcons[getFileTypeClass(`.${path.split('.').at(-1)?.toLowerCase()}`)] : workIcons[kind],
    controls: hasReport || isTaughtLive() ? [view, launch] : [view],
  }
}

async function viewResource(resource: PeriodResource): Promise<void> {
  store.set('topicid', store.get('chapterId'))
  store.set('AssetName', resource.name)
  await (resource.kind === 'resource' ? openFileOf(resource) : busy(() => previewWork(resource)))
}

const openFileOf = ({ path, name }: PeriodResource) => launchDocument({ path, name })

/**
 * Offline activities do not arrive here, since their View control has no action. Of the rest, only
 * a test takes the lower path, and its two keys are set before the preview opens.
 */
async function previewWork({ kind, assetId: id, name }: PeriodResource): Promise<void> {
  await checkWhetherNeworkIsAvailable()
  const nodeId = store.get('chapterId')
  if (kind !== 'test')
    return openAssignmentPreview({ id, name, nodeId }, LIVE_CLASS, { isDuringClass: true, isLabActivity: kind === 'labActivity' })
  store.set('AssetRefId', id)
  store.set('AssetNodeId', nodeId)
  await openTestPreview({ id, name }, LIVE_CLASS)
}

/**
 * The keys are written after the network check, so a failed check leaves the earlier choice in the
 * store, and before the launch or the message to the students.
 */
async function launchResource(resource: PeriodResource, quiz: Quiz): Promise<void> {
  await busy(async () => {
    await checkWhetherNeworkIsAvailable()
    store.set('inclassQuizStatus', '')
    storeChosenResource(resource)
    await (resource.kind === 'test' ? quiz.launch(resource) : shareLaunchResources('launchResource', resource))
  })
  // Outside `busy`, since a viewer answers only when it is closed.
  if (resource.kind === 'resource') await openFileOf(resource)
}

/**
 * `viewResource` also writes `AssetName`. Viewing another resource after a launch therefore
 * changes that key, while `inclassCode` and `inclassResourceId` still belong to the launched one.
 */
function storeChosenResource({ id, stageCode, name }: PeriodResource): void {
  store.set('inclassCode', stageCode)
  store.set('inclassResourceId', id)
  store.set('AssetName', name)
}

/** Does not reject if the students cannot be reached, since the teacher's own copy opens all the same. */
const shareLaunchResources = (action: 'launchResource' | 'shareResource', resource: PeriodResource) =>
  sendToStudents(resourceMessage(action, resource)).catch(stopIfLeaving)

const checkWhetherNeworkIsAvailable = () => requireNetwork(NETWORK_IS_NOT_AVAILABLE)
