import { resourceTypeOf } from '../../../base/files/fileLabels'
import { fileTypeIcons, getFileTypeClass } from '../../../base/files/fileTypeClasses'
import { isAugmentedReality } from '../../../flows/resources/augmentedReality'
import type { ResourceRow, RowControl } from '../../../ui/lessons/resourceRows'
import type { StageResource } from './LessonPreview.data'

interface RowActions {
  view(resource: StageResource): unknown
  /** Undefined in a teacher's own or shared plan. */
  share: ((resource: StageResource) => unknown) | undefined
}

const workIcons = {
  test: 'images/Tests.png',
  activity: 'images/Homeworks.png',
  offlineActivity: 'images/Homeworks.png',
  labActivity: 'images/LabActivities.png',
} as const

const fileIcon = (path: string) => fileTypeIcons[getFileTypeClass(`.${resourceTypeOf(path).toLowerCase()}`)]

/** With the sign of the list of resources while the first tap would only download. */
const signOf = (resource: StageResource) =>
  resource.kind !== 'learningResource' || isAugmentedReality(resource) || resource.isDownloaded
    ? ({ icon: 'eye' } as const)
    : ({ icon: 'download', hint: 'Click to download' } as const)

/** A resource of an unknown type shows only its name, since no page would know what to do with it. */
export function stageResourceRow(resource: StageResource, { view, share }: RowActions): ResourceRow {
  const { name, kind, path } = resource
  if (!kind) return { name, controls: [] }
  const run = kind === 'offlineActivity' ? undefined : () => view(resource)
  const controls: RowControl[] = [{ label: 'View', run, ...signOf(resource) }]
  if (share) controls.push({ label: 'Share', icon: 'send', run: () => share(resource) })
  return { name, icon: kind === 'learningResource' ? fileIcon(path) : workIcons[kind], controls }
}
