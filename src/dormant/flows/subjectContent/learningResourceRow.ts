/*
 * Builds the card that shows a learning resource in a subject's list. Icon, caption, read state,
 * dates and download come from the resource itself, while the progress of an e-book needs a query
 * for the signed-in user. Whether the resource is assigned decides if it has a read state at all,
 * and the same test guards the switch that stores a change of it.
 */
import { ShownFailure } from '../../../base/failure'
import { getResourceIconName, resourceTypeOf } from '../../../base/files/fileLabels'
import type { Row } from '../../../base/schema/schema'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import type { ListedResource } from '../../../flows/contentLists/listedResources'
import { isAugmentedReality } from '../../../flows/resources/augmentedReality'
import type { ResourceCard } from '../../../ui/resources/resourceCard'
import { type ResourceIconName, resourceIcon } from '../../../ui/resources/resourceIcons'
import { isLater, type ListRow, scheduleLines } from './listRow'

/** A learning resource in a subject's content list. Dates are texts as the tables keep them. */
export interface SubjectResource extends ListedResource {
  resourceType: string
  isRead: boolean
  startDate: string
  dueDate: string
  submittedDate: string
  /**
   * Together with contentStructureAssetId and the user, this finds the row that holds the reading
   * progress.
   */
  packageAssetId: string
  contentStructureAssetId: string
}

interface ResourceHost {
  classType: string
  activitiesType: string
  open(resource: SubjectResource): unknown
  /** Leave it out to hide the switch between read and unread. */
  toggleRead?(resource: SubjectResource): unknown
}

/** Whether the resource is assigned to the user. */
export const isScheduled = ({ scheduleUserId }: SubjectResource) => Number(scheduleUserId) > 0

/** Returns the card of a resource, with its read state, its dates and the reading progress of an e-book. */
export async function cloneAsReadOrUnreadLR(resource: SubjectResource, host: ResourceHost): Promise<ListRow> {
  const isPreKg = host.classType === 'Pre-KG'
  // The picture takes the place of the caption, so a card has one or the other.
  const hasArPicture = isAugmentedReality(resource) && isPreKg && host.activitiesType !== 'ActivityCenter'
  // Decided before the query, so a resource that shows no progress costs no database access.
  const hasProgress = isEbook(resource) && resourceTypeOf(resource.path) === 'html' && !isPreKg
  return {
    title: resource.title,
    sortType: 6,
    icon: iconOf(resource),
    ...(hasArPicture ? { picture: resourceIcon('images/default_AR.png') } : { caption: isEbook(resource) ? 'My Book' : 'Activity Name' }),
    ...(isScheduled(resource) ? readState(resource, host) : {}),
    details: [...scheduleLines(resource.startDate, resource.dueDate), ...(isLate(resource) ? ['Late submission'] : [])],
    progress: hasProgress ? await readingProgress(resource) : undefined,
    download: isAugmentedReality(resource) ? undefined : resource.download,
    open: () => host.open(resource),
  }
}

const isEbook = ({ workBookType }: SubjectResource) => workBookType === 'Ebook'
/**
 * An assigned resource must be read before it can be late, whatever submitted date it holds. One
 * that is not assigned has no read state, so its dates alone decide: submitted on the 10th and due
 * on the 9th is late.
 */
const isLate = (resource: SubjectResource) =>
  (resource.isRead || !isScheduled(resource)) && isLater(resource.submittedDate, resource.dueDate)

/**
 * The order matters: augmented reality wins over e-book, and both win over the resource type. An
 * empty type gets the general icon.
 */
function iconOf(resource: SubjectResource): ResourceIconName {
  if (isAugmentedReality(resource)) return 'images/ar_icon.PNG'
  if (isEbook(resource)) return 'images/EBooks.png'
  return resource.resourceType ? getResourceIconName(resource.resourceType) : 'images/Other.png'
}

function readState(resource: SubjectResource, { toggleRead }: ResourceHost): Pick<ResourceCard, 'status' | 'buttons'> {
  const { isRead } = resource
  return {
    status: isRead ? { label: 'Read', tone: 'good' } : { label: 'UnRead', tone: 'bad' },
    buttons: toggleRead && [
      { label: isRead ? 'Mark as UnRead' : 'Mark as Read', icon: isRead ? 'eyeClosed' : 'tick', run: () => toggleRead(resource) },
    ],
  }
}

/** Returns nothing when the query fails, so that the list is still drawn. */
async function readingProgress({ packageAssetId, contentStructureAssetId }: SubjectResource): Promise<ResourceCard['progress']> {
  try {
    const [row] = await selectRecords<Pick<Row<'scoUserTrackData'>, 'cmi_score_max'>>(sql`
      select cmi_score_max from scoUserTrackData
      where userID = ${store.get('UserID')} and courseAssetID = ${packageAssetId} and CSAssetID = ${contentStructureAssetId}`)
    // A missing row, an empty score and unreadable text all become 0. '50.0' gives 50 and the
    // label '50%'; '33.333' gives '33.33%', while percent itself stays unrounded.
    const percent = Number(row?.cmi_score_max) || 0
    return { percent, label: `${Number.isInteger(percent) ? percent : percent.toFixed(2)}%` }
  } catch (error) {
    // Only this kind of failure costs just the progress; other errors still reach the caller, and
    // the card is not built.
    if (error instanceof ShownFailure) return undefined
    throw error
  }
}
