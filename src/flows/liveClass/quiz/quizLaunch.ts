// Launches a stored test as a quiz in class. A launch that stops halfway leaves its schedule; the next one asks for a new one.
import { rememberQuiz } from '../../../base/liveClass/launchedQuizzes'
import { type LaunchedQuiz, periodEnd } from '../../../base/liveClass/startedClasses'
import { rowsInsertion } from '../../../base/sql/insertion'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { ExecArrOfQrys, updateRecordToTable } from '../../../database/access'
import { getCurrentServerTimeInMillis } from '../../../frame/clock/serverClock'
import { toastedFailure } from '../../../plugin/toast'
import { getDefaultAssignmentTypeIdForInClass } from '../../assigning/assignmentTypes'
import { listsStudents } from '../../assigning/assignReply'
import { classRemainingTime } from '../classCountdown'
import { inClassMessage } from '../classMessages'
import { sendToStudents } from '../classSending'
import type { PeriodResource } from '../periodResource'
import { whoIsOnline } from '../presence'
import { START_DELAY_MS, storeInClassPeriod, storeInClassWork } from './inClassKeys'
import { scheduledStudents, sendInClassRequest } from './inClassRequest'
import { placeOf, type QuizPlace, UpdateinClassQuizData } from './quizPackages'

const SHORTEST_QUIZ_MS = 5 * 60_000

/** Schedules the test and sends it to the students. Shows a toast and rejects if a step fails; the quiz is not running then. */
export async function launchQuiz(test: PeriodResource, stored: { assetId: string; topicId: string }): Promise<LaunchedQuiz> {
  if (classRemainingTime() < SHORTEST_QUIZ_MS)
    throw toastedFailure('Test cannot be launched now, remaining time of the class is less than 5 Minutes')
  storeInClassWork({ ...test, assetId: stored.assetId }, '1', stored.topicId)
  storeInClassPeriod((await getCurrentServerTimeInMillis()) + START_DELAY_MS, periodEnd())
  await getDefaultAssignmentTypeIdForInClass()
  await requireOnlineStudents()

  const place = placeOf(test)
  const { scheduleId, students } = await GetInClassMetaDataWebServiceRequest(await sendInClassRequest(), place)
  await updateActiveStudentAttendance(scheduleId, await requireOnlineStudents())
  const quiz = { ...place, name: test.name, scheduleId, startedAt: await getCurrentServerTimeInMillis() }
  await sendToStudents(inClassMessage('launchClassQuiz', { resource: test, scheduleId, students }))
  rememberQuiz(quiz)
  return quiz
}

async function requireOnlineStudents(): Promise<string[]> {
  const online = await whoIsOnline()
  if (!online.length) throw toastedFailure('No student connected for live Class')
  return online
}

/** Reads the reply to a launch: stores an attendance row for each of its students, and ties the stored test to the new schedule. */
async function GetInClassMetaDataWebServiceRequest(content: Element, place: QuizPlace) {
  const [report] = elementsOf(content, 'TestReport')
  const scheduleId = report && attributeOf(report, 'TestId')
  if (!scheduleId || !listsStudents(report)) throw toastedFailure('Not able to Schedule the inClass quiz')
  const students = scheduledStudents(report)
  const shared = { StudClassSecId: store.get('ClassSectionId'), ScheduleId: scheduleId, Presence: '0' }
  const rows = Object.entries(students).map(([StudId, ScheduleUserId]) => ({ ...shared, StudId, ScheduleUserId }))
  store.set('inClassscheduleid', scheduleId)
  await ExecArrOfQrys([...rowsInsertion('StudentAttendance', rows), ...UpdateinClassQuizData(place, scheduleId)])
  return { scheduleId, students }
}

const updateActiveStudentAttendance = (scheduleId: string, online: readonly string[]) =>
  updateRecordToTable('StudentAttendance', sql`Presence = '1', active = '1'`, sql`ScheduleId = ${scheduleId} and StudId in (${online})`)
