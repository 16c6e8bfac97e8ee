// Assigning and sharing a resource of the shown period.
import { html, render } from 'lit-html'
import { store } from '../../../base/store/store'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { emptyFields, instantOf, type Period } from '../../../base/time/fieldTimes'
import { END_BEFORE_START, notScheduled, START_IN_PAST } from '../../../flows/assigning/assignMessages'
import { getDefaultAssignmentTypeIdForInClass, gradableAssignmentTypes } from '../../../flows/assigning/assignmentTypes'
import { shareDigitalAssests, storeAssigned } from '../../../flows/assigning/assignReply'
import { isTaughtLive } from '../../../flows/liveClass/classHeading'
import { inClassMessage } from '../../../flows/liveClass/classMessages'
import { sendToStudents } from '../../../flows/liveClass/classSending'
import type { PeriodResource } from '../../../flows/liveClass/periodResource'
import { START_DELAY_MS, storeInClassPeriod, storeInClassWork } from '../../../flows/liveClass/quiz/inClassKeys'
import { scheduledStudents, sendInClassRequest } from '../../../flows/liveClass/quiz/inClassRequest'
import { OpenDocument } from '../../../flows/resources/launchDocument'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busy, showBusyMessage } from '../../../frame/lifecycle/busy'
import { redirect } from '../../../frame/navigation/navigation'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { openModal } from '../../../ui/dialogs/modal'
import { periodFields } from '../../../ui/forms/dateTimeFields'
import { selector } from '../../../ui/forms/selector'
import '../../../ui/dialogs/popup.css'

const SHARING_PERIOD_MS = 365 * 24 * 60 * 60_000

/**
 * These names go into the store, into the message to the students and into the toasts. Offline
 * activities go by the same name as assignments.
 */
const workTypes = {
  resource: 'Learning Resource',
  test: 'Test',
  assignment: 'Assignment',
  offlineActivity: 'Assignment',
  labActivity: 'LabActivity',
} as const

const isShared = (resource: PeriodResource) => resource.kind === 'resource'

/**
 * Puts the work into the store, where the assign page and the request find it. The code is 3 for
 * sharing and 2 for assigning, and the shown chapter becomes the topic that storeSchedule reads
 * back later.
 */
function storeWork(resource: PeriodResource): void {
  storeInClassWork(resource, isShared(resource) ? '3' : '2', store.get('chapterId'))
  store.set('inClassScType', workTypes[resource.kind])
  store.set('inClassTopicId', store.get('chapterId'))
}

/** Opens the assign page and sends nothing itself: to share a learning resource for a year, or to assign any other kind. */
export async function inClassQuizWsRequest(resource: PeriodResource): Promise<void> {
  storeWork(resource)
  if (isShared(resource)) {
    const now = await getCurrentServerTimeInMillis()
    // Both ends are counted from one reading of the server clock. The later start shortens the
    // period: 31,536,000,000 ms less START_DELAY_MS.
    storeInClassPeriod(now + START_DELAY_MS, now + SHARING_PERIOD_MS)
    await getDefaultAssignmentTypeIdForInClass()
  }
  store.set('previousPageName', 'TeachingConectResoursceSharing')
  await redirect('AssignActivity')
}

/** Opens the pop-up that gives the resource to the whole section. It stays open while its dates are refused. */
export async function openInClassAssignPopup(resource: PeriodResource): Promise<void> {
  const types = await gradableAssignmentTypes()
  // Holds what the pop-up currently shows. The first type is preselected, and with an empty list
  // of types it is undefined.
  const choice = { type: types[0], period: { start: emptyFields, end: emptyFields } }
  // Merges a change into the choice and draws the dialog again from it. It may use view and
  // dialog, which are declared further down, because it runs only after the dialog has opened.
  const change = (next: Partial<typeof choice>) => {
    Object.assign(choice, next)
    render(view(), dialog)
  }
  const assign = () =>
    busy(async () => {
      showBusyMessage('Please wait while activity is being assigned')
      // Throws for a refused period before anything is removed or stored, which is why the pop-up
      // stays open with its entries.
      const { start, end } = getStartAndEndDateTime(choice.period, await getCurrentServerTimeInMillis())
      // The dialog lies outside the blocked page, so a second tap gets here too.
      if (!dialog.isConnected) return
      // Nothing is awaited between the check above and this removal, so only one of two quick taps
      // gets past. A request that fails later finds the pop-up already closed.
      dialog.remove()
      // The three store steps must come before scheduleAndAnnounce, whose request takes no
      // arguments and relies on the stored values.
      storeWork(resource)
      storeInClassPeriod(start, end)
      store.set('ActivityPoolTypeID', choice.type?.id ?? '')
      await scheduleAndAnnounce(resource)
    })
  const view = () => html`
    <h2>${resource.name}</h2>
    ${selector({ label: 'Type', items: types, selected: choice.type, nameOf: ({ name }) => name, choose: type => change({ type }) })}
    ${periodFields({ period: choice.period, change: period => change({ period }) })}
    <footer><button @click=${() => dialog.remove()}>Cancel</button><button class="main" @click=${assign}>Assign</button></footer>`
  const dialog: HTMLDialogElement = openModal('popup', view())
}

/** Returns the period in milliseconds. Shows a toast and throws if it is incomplete or impossible. */
function getStartAndEndDateTime(period: Period, now: number): { start: number; end: number } {
  const [start, end] = [instantOf(period.start), instantOf(period.end)]
  // The toast names the first part that is missing: the date if it is empty, otherwise the time.
  if (start === undefined) throw toastedFailure(period.start.date ? 'Please select start Time' : 'Please select start date')
  if (end === undefined) throw toastedFailure(period.end.date ? 'Please select End Time' : 'Please select End Date')
  // A start equal to the current time is accepted, and so is an end equal to the start.
  if (start < now) throw toastedFailure(START_IN_PAST)
  if (start > end) throw toastedFailure(END_BEFORE_START)
  return { start, end }
}

/**
 * Sends the stored work to the school, records the schedule id from the reply and, in a live
 * class, tells the students. Without a schedule id it throws before any student hears of the work.
 */
async function scheduleAndAnnounce(resource: PeriodResource): Promise<void> {
  const type = workTypes[resource.kind]
  const content = await sendInClassRequest()
  const scheduleId = isShared(resource) ? shareDigitalAssests(content) : await storeSchedule(content)
  if (!scheduleId) throw toastedFailure(notScheduled(type))
  store.set('inClassscheduleid', scheduleId)
  // Outside a live class no message is sent and nothing is opened; the toast at the end is then
  // the only sign, for shared resources too.
  if (isTaughtLive()) {
    const work = { resource, scheduleId, students: scheduledStudents(content) }
    if (isShared(resource)) {
      await sendToStudents(inClassMessage('shareResource', work))
      // Not awaited: a viewer answers only when it is closed.
      return void OpenDocument(resource.path)
    }
    // Unlike a shared resource, assigned work also carries its type and asset id.
    await sendToStudents(inClassMessage('assignAssests', { ...work, assigned: { type, assetId: resource.assetId } }))
  }
  CustomMessage(`${type} has been assigned to all the students`)
}

/**
 * Stores the assignment from the reply, dated by the server clock, and returns the first schedule
 * id. An empty result gives undefined, which the caller reports as a failure.
 */
async function storeSchedule(content: Element): Promise<string | undefined> {
  const assignedOn = formatDate(await getCurrentServerTimeInMillis(), DATE_TIME_FRMT_SQLITE)
  const course = { classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  const [scheduleId] = await storeAssigned(content, { ...course, topicId: store.get('inClassTopicId'), assignedOn })
  return scheduleId
}
