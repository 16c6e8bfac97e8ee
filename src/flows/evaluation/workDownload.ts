/*
 * Fetches the handed-in work of one schedule and passes the download step a callback that turns
 * the reply's `Grades` elements into statements replacing that schedule's rubrics. The id reaches
 * `loadWorkSchedule` through the store, not as an argument.
 */
import { SUBMITTED_AND_MARKED, SUBMITTED_AND_NOT_MARKED } from '../../base/codes/submissionStates'
import { readGrades } from '../../base/marks/rubrics'
import { waitingKinds } from '../../base/marks/waiting'
import { store } from '../../base/store/store'
import { ERROR_NETWORK_WEAK } from '../../base/text/messages'
import { elementsOf } from '../../base/wire/xml'
import { busy, showBusyMessage } from '../../frame/lifecycle/busy'
import { CustomMessage } from '../../plugin/toast'
import { downloadCopies } from './reviewCopy'
import { rubricReplacement } from './storedRubrics'
import { loadWorkSchedule, type WorkKind } from './workStudents'

// Both download the students' work, not the assignment or the activity.
export const assignmentDownloadClick = (scheduleId: string) => downloadWork('assignment', scheduleId)

export const labActivityDownloadClick = (scheduleId: string) => downloadWork('labActivity', scheduleId)

/** Downloads all work that can be marked, with rubrics and levels. Rejects after a toast, and then keeps the earlier download. */
const downloadWork = (kind: WorkKind, scheduleId: string): Promise<void> =>
  busy(async () => {
    showBusyMessage('Please wait while it is being downloaded')
    // Must come before `loadWorkSchedule`, which reads the id from this key and would otherwise
    // load whichever schedule was stored there last.
    store.set(waitingKinds[kind].id, scheduleId)
    const schedule = await loadWorkSchedule(kind)
    // Rejected work is left out, so a schedule with nothing else ends at the toast below.
    const students = schedule.students.filter(({ status }) => status === SUBMITTED_AND_MARKED || status === SUBMITTED_AND_NOT_MARKED)
    if (!students.length) return void CustomMessage('No submitted schedules to download')

    // A `Grades` element without rubrics yields no statements, so the stored rubrics stay.
    const count = await downloadCopies(schedule, students, content =>
      elementsOf(content, 'Grades').flatMap(grades => rubricReplacement(scheduleId, readGrades(grades).rubrics)),
    )
    if (!count) CustomMessage(ERROR_NETWORK_WEAK)
  })
