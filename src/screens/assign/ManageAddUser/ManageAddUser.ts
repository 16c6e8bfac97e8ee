/*
 * Lets a teacher change which students have a scheduled test. Loading turns the school's list into
 * picks, and each tap replaces the picks and redraws the form. "Assign" first checks the clock,
 * then lists the students again, merges the picks into that list and sends the complete result.
 * The device's copy is updated only after the school has confirmed, and then the page returns to
 * the list of schedules.
 */
import { CAN_ADD_CANNOT_REMOVE, CANNOT_ADD_NOR_REMOVE } from '../../../base/codes/scheduleRules'
import { store } from '../../../base/store/store'
import { parseStoredDate } from '../../../base/time/dates'
import { emptyFields, fieldsAt } from '../../../base/time/fieldTimes'
import { checkForAddUserCondition } from '../../../flows/assigning/schedules'
import { storedSubjectLine } from '../../../flows/catalogue/subjectChoice'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busyWithHeaderLocked, busyWithSyncLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goBackInHistory, returnTo } from '../../../frame/navigation/navigation'
import { CustomMessage, toastedFailure } from '../../../plugin/toast'
import { sendServerTimeRequest } from '../../../webservice/olderRequests'
import { scheduleForm } from '../scheduleForm'
import { announceAssigned, DATA_NOT_AVAILABLE, storeConfirmedSchedule, studentsByName } from '../scheduleSteps'
import { sendReqToAddUserIds, sendWSForManageAddUserRep } from './ManageAddUser.data'
import { initialPicks, type StudentPicks, studentsToAssign, toggleAllPicks, togglePick } from './studentPicks'

/**
 * Read once as the module loads, so the dates shown and the rule checked at the tap rest on the
 * same values.
 */
const schedule = { start: store.get('TestStartDate'), end: store.get('TestEndDate'), addUserExpiry: store.get('AddUserExpiryTime') }
const period = { start: fieldsOf(schedule.start), end: fieldsOf(schedule.end) }
/**
 * Compared as text, since the store hands out strings.
 */
const offersRemoval = store.get('conditionToAddUsers') !== String(CAN_ADD_CANNOT_REMOVE)

/**
 * Undefined until a list has arrived; the view and the tap handlers must cope with that.
 */
let picks: StudentPicks | undefined

page('ManageAddUser', {
  header: { sync: () => busyWithSyncLocked(loadStudents) },
  view,
  async ready() {
    // Not awaited, so that the list of students does not wait for this reply.
    void sendServerTimeRequest()
    await loadStudents()
  },
})

async function loadStudents(): Promise<void> {
  const students = await studentsByName(sendWSForManageAddUserRep())
  // An empty list is truthy and so brings the message, whereas an undefined one leads back without
  // a further message.
  if (students?.length) show(initialPicks(students, { canRemove: offersRemoval }))
  else await redirectToPreviousPage(students && DATA_NOT_AVAILABLE)
}

async function assign(): Promise<void> {
  // Checked at the tap, as the page may have stood open past the start or the expiry.
  const refusal = refusalAt(await getCurrentServerTimeInMillis())
  if (refusal) return redirectToPreviousPage(refusal)
  if (!picks) return
  const listed = await studentsByName(sendWSForManageAddUserRep())
  if (!listed) return
  // Example: a was assigned and the user adds c, while a colleague adds b. The new list has a and
  // b, the only change here is c, and a, b and c are sent. Sending the picks alone would remove b
  // again.
  const studentIds = studentsToAssign(picks, listed)
  if (!studentIds.length) throw toastedFailure('Please select at least one user')
  const content = await sendReqToAddUserIds(studentIds)
  // The school has accepted the students by now, so the count is announced before the device's
  // copy is written.
  announceAssigned(studentIds.length)
  await storeConfirmedSchedule(content, 'Test', store.get('AssignedOn'))
  await redirectToPreviousPage()
}

/** Says why the changes that the page offered are no longer allowed: the test may have started meanwhile. */
function refusalAt(now: number): string | undefined {
  // The picks play no part: if removal was offered and the test has started since, even a pure
  // addition is refused, and the user must reopen the page.
  const condition = checkForAddUserCondition(schedule, now)
  if (condition === CANNOT_ADD_NOR_REMOVE) return 'Student can be added/removed before half an hour of scheduled start time'
  return condition === CAN_ADD_CANNOT_REMOVE && offersRemoval ? 'Student can be removed before scheduled start time' : undefined
}

function redirectToPreviousPage(message?: string): Promise<void> {
  if (message) CustomMessage(message)
  return returnTo('ManageTest')
}

function fieldsOf(storedDate: string) {
  const instant = parseStoredDate(storedDate)
  // A date that cannot be parsed leaves its fields empty instead of stopping the page.
  return instant === undefined ? emptyFields : fieldsAt(instant)
}

/**
 * The one place that sets the picks, so that the drawn form and the state cannot drift apart.
 */
function show(changed: StudentPicks): void {
  picks = changed
  draw(view())
}

function view() {
  return scheduleForm({
    title: 'Assign Test',
    subjectLine: storedSubjectLine(),
    item: { heading: 'Selected Test(s)', name: store.get('AssetName') },
    period,
    students: picks?.students,
    toggle: id => picks && show(togglePick(picks, id)),
    selectAll: { isOn: picks?.isAllOn ?? false, toggle: () => picks && show(toggleAllPicks(picks)) },
    assign: () => busyWithHeaderLocked(assign),
    back: goBackInHistory,
  })
}
