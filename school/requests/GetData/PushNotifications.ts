/*
 * Returns one page of a user's notifications within a range of days, with counts for the whole
 * range. The handler filters by sending time, counts, and only then cuts out the page, so the
 * totals stay the same from page to page.
 */
import { handler } from '../../handler'
import { countsOf, notificationsOf, type SentNotification } from '../../notifications/inbox'
import { DAY, schoolTime } from '../../platformTime'
import { attributes, child } from '../../soap/readers'
import { inline } from '../../soap/replies'
import { exactly, id, isoMidnight } from '../../soap/values'
import { xml } from '../../soap/xml'

const reads = child(
  'Notification',
  attributes({
    notificationId: exactly('0'),
    userId: id,
    startDate: isoMidnight,
    endDate: isoMidnight,
    pageNumber: id,
    itemInPage: id,
    role: exactly('Teacher'),
  }),
)

/** One page of a range, which includes all of its last day. `readCount` is the number of unread notifications. */
export default handler({ reads, isZipRequired: 0 }, ({ userId, startDate, endDate, pageNumber, itemInPage }, school) => {
  // The start is included and the end is not. Adding a day to the last midnight makes a range with
  // equal dates cover a full 24 hours.
  const inRange = notificationsOf(school, userId).filter(
    ({ sentOn }) => sentOn >= instantOf(startDate) && sentOn < instantOf(endDate) + DAY,
  )
  const { total, unread } = countsOf(inRange)
  // Pages count from 1: page 2 with 10 items is slice 10 to 20. The last page may be shorter, and
  // a page beyond it is empty.
  const end = Number(pageNumber) * Number(itemInPage)
  const page = inRange.slice(end - Number(itemInPage), end)
  return inline(xml`<PushNotifications totalCount="${total}" readCount="${unread}">${page.map(notificationElement)}</PushNotifications>`)
})

/**
 * The explicit offset makes this midnight in India, whatever time zone the server runs in.
 */
const instantOf = (day: string) => Date.parse(`${day.replace(' ', 'T')}+05:30`)

/**
 * Stands in as the initiator when a notification has no sender; such a notification also gets
 * isAutoSubmit 1.
 */
const SYSTEM = { firstName: 'Banyan Tree', lastName: 'School' }

// The misspelt names are the platform's.
function notificationElement({ id, type, sender, title, message, sentOn, isRead, isUrgent, isQuiz, work }: SentNotification) {
  const { firstName, lastName } = sender ?? SYSTEM
  const time = schoolTime(sentOn)
  // Without work these attributes are left out altogether, not sent empty. One schedule id fills
  // both scheduleId and scheduleDetailId.
  const schedule = work
    ? xml`subjectId="${work.subjectId}" planClassId="${work.planId}" scheduleId="${work.scheduleId}" scheduleDetailId="${work.scheduleId}"
        assetTypeName="${work.assetTypeName}"`
    : ''
  return xml`<Notification notificationId="${id}" notificaitonType="${type}" isAutoSubmit="${sender ? 0 : 1}"
    notificationTitle="${title}" notificationMessage="${message}" notificationCategory="General"
    notificationStartDate="${time}" notificationEndDate="${schoolTime(sentOn + 90 * DAY)}"
    notificationCreatedDate="${time}" notificationSentDate="${time}" notificationReadStatus="${isRead ? 'True' : 'False'}"
    notificaitonPriority="${isUrgent ? 'High' : 'Normal'}" notificaitonAssetId="0" notificationInitiatorName="${firstName} ${lastName}"
    notificationInitiatorFirstName="${firstName}" notificationInitiatorLastName="${lastName}"
    isLBQ="${isQuiz ? 'True' : 'False'}" ${schedule}/>`
}
