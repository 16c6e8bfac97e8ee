import { store } from '../../../base/store/store'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { alreadyAssigned, notScheduled } from '../../../flows/assigning/assignMessages'
import { assignOutcome } from '../../../flows/assigning/assignReply'
import { sendAssign } from '../../../flows/assigning/assignRequest'
import { isWorkType } from '../../../flows/catalogue/catalogueKinds'
import { storedSubject } from '../../../flows/catalogue/subjectChoice'
import { requestSectionStudents } from '../../../flows/students/sectionStudents'
import { toastedFailure } from '../../../plugin/toast'
import { hndlWSResp } from '../../../webservice/zip'
import { replyOptions, storeConfirmedSchedule, studentsByName } from '../scheduleSteps'

export const sendWSForGettingStuds = () =>
  studentsByName(requestSectionStudents(store.get('ClassSectionId'), store.get('subjectId'), replyOptions))

/** Assigns the stored asset and returns the school's confirmation. Shows a toast and throws unless the schedule was made. */
export async function sendWSForScheduling(studentIds: readonly string[], period: { start: number; end: number }): Promise<Element> {
  const type = store.get('ScType')
  const asset = { type, assetIds: store.get('AssetId'), topicId: store.get('topicid') || '0' }
  const reply = await sendAssign({ ...storedSubject(), ...asset, ...period, studentIds })
  const content = await hndlWSResp(reply, { ...replyOptions, refusalMessage: notScheduled(type) })
  const outcome = assignOutcome(content)
  if (outcome === 'assigned') return content
  throw toastedFailure(outcome === 'alreadyAssigned' ? alreadyAssigned(type) : notScheduled(type))
}

/** Stores what the list of schedules needs to show the new one. Returns false for a type that it cannot show. */
export async function storeSchedule(content: Element, now: number): Promise<boolean> {
  const type = store.get('ScType')
  if (isWorkType(type)) await storeConfirmedSchedule(content, type, formatDate(now, DATE_TIME_FRMT_SQLITE))
  else if (type === 'Assessment') askForRefresh()
  else return false
  return true
}

/** Assessments have no table of schedules. */
function askForRefresh(): void {
  store.set('ReportSelectionVal', 'AssessmentReportTab')
  store.set('RefreshRequired', '1')
  store.set('typeOfAction', 'Manage')
}
