/*
 * Answers a combined request for notifications, alerts and tasks with at most one fixed item of
 * each kind. Each part of the request decides only whether its own item is left out, and the three
 * lists are sent with success statuses in one zip. Nothing is stored between calls, so what a
 * caller gets depends on what it says it already has and on the current time.
 */
import { handler } from '../../handler'
import { DAY, schoolTime } from '../../platformTime'
import { child, elements, text } from '../../soap/readers'
import { zipWithStatuses } from '../../soap/replies'
import { anything, id } from '../../soap/values'
import { xml } from '../../soap/xml'

const since = child('User', elements({ UserID: text(id), LastRetrievedDateTime: text(anything) }))
const held = child('User', elements({ UserID: text(id), ExistingAssetIDs: text(anything) }))
const reads = elements({ Notification: held, Alerts: since, TaskToDo: since })

/**
 * Used both in the notification sent out and in the check of the ids a caller holds, so the two
 * cannot drift apart.
 */
const ASSET_ID = '9001'

const succeeded = xml`<NotificationStatusCode>S001</NotificationStatusCode><NotificationStatusMessage>Success</NotificationStatusMessage>
  <AlertStatusCode>S001</AlertStatusCode><AlertStatusMessage>Success</AlertStatusMessage>
  <TaskToDoStatusCode>S001</TaskToDoStatusCode><TaskToDoStatusMessage>Success</TaskToDoStatusMessage>`

/** The older header's request: one item of each kind, unless the caller has it already. */
export default handler({ reads }, ({ Notification, Alerts, TaskToDo }, { now }) => {
  // The alert and the task run from now until one day later.
  const [start, end] = [schoolTime(now), schoolTime(now + DAY)]
  const notification = xml`<Notification><AssetID>${ASSET_ID}</AssetID><Nheading>Today's test</Nheading>
    <NDetails>It is ready.</NDetails><NType><NotificationTypeID>1</NotificationTypeID></NType></Notification>`
  const alert = xml`<Alert><Aheading>Test not taken</Aheading><ADetails>It closes tomorrow.</ADetails><ARead>True</ARead>
    <AStartDate>${start}</AStartDate><AEndDate>${end}</AEndDate><AType><AlertTypeID>2</AlertTypeID></AType></Alert>`
  const task = xml`<Task><TaskHeading>Mark the essays</TaskHeading><TaskDescription>Class VII</TaskDescription>
    <TStartDate>${start}</TStartDate><TEndDate>${end}</TEndDate><TaskType><TaskTypeID>3</TaskTypeID></TaskType>
    <TTDRetrieveDate>${start}</TTDRetrieveDate></Task>`
  // Whole ids are compared after splitting at commas: 12,9001 leaves the notification out, but
  // 90010 does not. For alerts and tasks any non-empty retrieval time is enough, as the time
  // itself is not read.
  const lists = xml`<NotificationList>${Notification.ExistingAssetIDs.split(',').includes(ASSET_ID) ? '' : notification}</NotificationList>
    <AlertList>${Alerts.LastRetrievedDateTime ? '' : alert}</AlertList>
    <TaskToDoList>${TaskToDo.LastRetrievedDateTime ? '' : task}</TaskToDoList>`
  return zipWithStatuses(lists, succeeded)
})
