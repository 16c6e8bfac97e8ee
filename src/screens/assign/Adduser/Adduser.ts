/*
 * Lets a teacher choose a period and students for the stored asset, and assigns it to them. The
 * period and the list of students are the state of the page: the form hands a changed value to
 * showPeriod or showStudents, which keeps it and draws the page again. Assigning checks the
 * period, then the students, and only then sends. A problem shows a toast and throws, which leaves
 * the choice as it was for another try.
 */
import { TARGET_MOBILE_PLATFORM } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { emptyFields, instantOf, type Period, restOfDay } from '../../../base/time/fieldTimes'
import { END_BEFORE_START, START_IN_PAST } from '../../../flows/assigning/assignMessages'
import { storedSubjectLine } from '../../../flows/catalogue/subjectChoice'
import { areAllSelected, selectedIds, toggleAllSelections, toggleSelection } from '../../../flows/students/students'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { busyWithHeaderLocked } from '../../../frame/lifecycle/busy'
import { draw, page } from '../../../frame/lifecycle/page'
import { goToDesiredPreviousPage, redirect, returnTo } from '../../../frame/navigation/navigation'
import { networkCheck } from '../../../plugin/network'
import { toastedFailure } from '../../../plugin/toast'
import type { Choice } from '../../../ui/lists/choiceList'
import { sendServerTimeRequest } from '../../../webservice/olderRequests'
import { scheduleForm } from '../scheduleForm'
import { announceAssigned } from '../scheduleSteps'
import { sendWSForGettingStuds, sendWSForScheduling, storeSchedule } from './Adduser.data'

/** How long after the opening of the page the suggested period starts. */
const LEAD_TIME_MS = 10 * 60_000

let period: Period = { start: emptyFields, end: emptyFields }
/**
 * Undefined until the students have come, which the form can tell from an empty list.
 */
let students: readonly Choice[] | undefined

page('Adduser', {
  header: {},
  view,
  async ready() {
    void sendServerTimeRequest()
    // Opened at 14:20, the page suggests 14:30 to 23:59 of the same day.
    if (TARGET_MOBILE_PLATFORM !== 'ios') showPeriod(restOfDay((await getCurrentServerTimeInMillis()) + LEAD_TIME_MS))
    const listed = (await networkCheck()) ? await sendWSForGettingStuds() : undefined
    // Being offline and having no students end alike: there is nobody to assign to, so the teacher
    // returns to the catalogue.
    if (listed?.length) showStudents(listed.map(({ id, name }) => ({ id, name, isSelected: false })))
    else await returnTo('TopicCurriculumPrompt')
  },
})

async function sendCreateSchedule(): Promise<void> {
  // Read once, so that the check of the start and the stored schedule go by the same moment.
  const now = await getCurrentServerTimeInMillis()
  const times = checkedPeriod(now)
  const studentIds = selectedIds(students)
  if (!studentIds.length) throw toastedFailure('Please select at least one user ')
  const content = await sendWSForScheduling(studentIds, times)
  // Comes before the storing, because the school has already made the schedule by now.
  announceAssigned(studentIds.length)
  // For a type that the list cannot show, the teacher stays on this page.
  if (await storeSchedule(content, now)) await redirect('ManageTest')
}

/** Returns start and end in milliseconds, or shows the first problem and throws. */
function checkedPeriod(now: number) {
  // Where a field is empty and there is no instant, 0 takes its place. The checks for empty fields
  // must therefore come before the comparisons, or a missing start would be reported as past.
  const [start = 0, end = 0] = [instantOf(period.start), instantOf(period.end)]
  if (!period.start.date) throw toastedFailure('Please select start date')
  if (!period.start.time) throw toastedFailure('Please select start Time')
  if (start < now) throw toastedFailure(START_IN_PAST)
  if (!period.end.date) throw toastedFailure('Please select End Date')
  if (!period.end.time) throw toastedFailure('Please select End Time')
  // Equal times pass: 09:05 to 09:05 is allowed, while an end at 09:04 is refused.
  if (start > end) throw toastedFailure(END_BEFORE_START)
  return { start, end }
}

function showPeriod(changed: Period): void {
  period = changed
  draw(view())
}

function showStudents(changed: readonly Choice[]): void {
  students = changed
  draw(view())
}

/**
 * The handlers keep the list of this drawing. Each change must therefore draw again, or the next
 * tick would start from the old list and lose the one before.
 */
function view() {
  const listed = students ?? []
  return scheduleForm({
    title: 'Assign',
    subjectLine: storedSubjectLine(),
    item: { heading: `Selected ${store.get('ScType')}`, name: store.get('AssetName') },
    period,
    changePeriod: showPeriod,
    students,
    toggle: id => showStudents(toggleSelection(listed, id)),
    selectAll: { isOn: areAllSelected(listed), toggle: () => showStudents(toggleAllSelections(listed)) },
    assign: () => busyWithHeaderLocked(sendCreateSchedule),
    back: goToDesiredPreviousPage,
  })
}
