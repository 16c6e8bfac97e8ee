import { sql } from '../../../base/sql/sql'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { attributeOf, elementsOf, xml } from '../../../base/wire/xml'
import { updateRecordToTable } from '../../../database/access'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy } from '../../../frame/lifecycle/busy'
import { requireNetwork } from '../../../frame/navigation/requireNetwork'
import { isScheduled, type SubjectResource } from './learningResourceRow'
import { requestContent } from './requestContent'

const CHANGE_ACCEPTED = 'MA001'

/** Switches an assigned resource between read and unread. Returns it as it is afterwards: unchanged unless the server confirmed. */
export async function updateMarkAsReadBitToWeb(resource: SubjectResource): Promise<SubjectResource> {
  // All standard resources share the schedule-user id 0, so the update would mark every one.
  if (!isScheduled(resource)) return resource
  await requireNetwork()
  return busy(async () => ((await sendWSforMarkAsRead(resource)) ? storeSwitch(resource) : resource))
}

/** Returns whether the server took the change. `IsMark` is the state before it. */
async function sendWSforMarkAsRead({ scheduleUserId, isRead }: SubjectResource): Promise<boolean> {
  const content = await requestContent(
    xml`<MarkAsCompleted><Asset ScheduleUserID='${scheduleUserId}' IsMark='${isRead ? 1 : 0}'></Asset></MarkAsCompleted>`,
  )
  const [asset] = content ? elementsOf(content, 'Asset') : []
  return asset !== undefined && attributeOf(asset, 'Status') === CHANGE_ACCEPTED
}

/** A read resource earns its full marks, an unread one none. */
async function storeSwitch(resource: SubjectResource): Promise<SubjectResource> {
  const isRead = !resource.isRead
  await updateRecordToTable(
    'LessonResources',
    isRead ? sql`MarkAsCompleteBit = '1', obtainedMarks = totalMarks` : sql`MarkAsCompleteBit = '0', obtainedMarks = '0'`,
    sql`scheduleUserId = ${resource.scheduleUserId}`,
  )
  // The card tells by this date whether the resource was read late.
  const submittedDate = isRead ? formatDate(await getCurrentServerTimeInMillis(), DATE_TIME_FRMT_SQLITE) : ''
  return { ...resource, isRead, submittedDate }
}
