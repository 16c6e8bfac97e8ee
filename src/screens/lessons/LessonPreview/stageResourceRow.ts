import { resourceTypeOf } from '../../../base/files/fileLabels'
import { fileTypeIcons, getFileTypeClass } from '../../../base/files/fileTypeClasses'
import type { ResourceRow } from '../../../ui/lessons/resourceRows'
import type { CardAction } from '../../../ui/resources/resourceCard'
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

/** A resource of an unknown type shows only its name, since no page would know what to do with it. */
export function stageResourceRow(resource: StageResource, { view, share }: RowActions): ResourceRow {
  const { name, kind, path } = resource
  if (!kind) return { name, controls: [] }
  const controls: CardAction[] = [{ label: 'View', icon: 'eye', run: kind === 'offlineActivity' ? undefined : () => view(resource) }]
  if (share) controls.push({ label: 'Share', icon: 'send', run: () => share(resource) })
  return { name, icon: kind === 'learningResource' ? fileIcon(path) : workIcons[kind], controls }
}
