// What a tap on "Assign" does: the checks, the request of the page's mode, and the reply.
import { ShownFailure } from '../../../base/failure'
import { isZORVThemeRequired } from '../../../base/settings/configuration'
import { store } from '../../../base/store/store'
import { ERROR_NETWORK_NOT_AVAILABLE } from '../../../base/text/messages'
import { DATE_TIME_FRMT_SQLITE } from '../../../base/time/dateFormats'
import { formatDate } from '../../../base/time/dates'
import { instantOf, type Period } from '../../../base/time/fieldTimes'
import type { Reply } from '../../../base/wire/reply'
import { xml } from '../../../base/wire/xml'
import { alreadyAssigned, END_BEFORE_START, notScheduled, START_IN_PAST } from '../../../flows/assigning/assignMessages'
import { gradableAssignmentTypes } from '../../../flows/assigning/assignmentTypes'
import { assignOutcome, listsStudents, shareDigitalAssests, storeAssigned } from '../../../flows/assigning/assignReply'
import { sendAssign, wireTime } from '../../../flows/assigning/assignRequest'
import { jsonStatusOf } from '../../../flows/assigning/jsonStatus'
import { schoolNow } from '../../../flows/assigning/schoolNow'
import { selectedIds } from '../../../flows/students/students'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp } from '../../../webservice/zip'
import type { Section } from './AssignActivity.data'
import type { Mode, RecipientList, Recipients } from './recipientLists'

interface Form {
  mode: Mode
  section: Section | undefined
  period: Period
  list: RecipientList
}

/** In milliseconds; `now` is the school's time at the tap. */
type Times = Record<'start' | 'end' | 'now', number>

/** A resource is shared from now until the end of the academic year, so it has no fields to check. */
export const isSharing = () => store.get('launchOrAssign') === '3'

/** The word by which messages name the work. */
export const workWord = (mode: Mode) => (mode === 'quiz' ? 'Quiz' : store.get('inClassScType'))

/** Resolves once the school has the work. Otherwise it shows a toast and throws. */
export async function submitAssignment({ mode, section, period, list }: Form): Promise<void> {
  const times = await checkedTimes(period)
  const recipients = list.recipients(selectedIds(list.choices))
  if (typeof recipients === 'string') throw toastedFailure(recipients)
  if ('sections' in recipients) return assignToSections(mode, recipients, times)
  if (!section) throw new Error('Students are listed without a section.')
  return assignActivity(section, recipients, times)
}

async function checkedTimes(period: Period): Promise<Times> {
  const required = [
    [period.start.date, 'Select Start Date'],
    [period.start.time, 'Select Start Time'],
    [period.end.date, 'Select End Date'],
    [period.end.time, 'Select End Time'],
  ] as const
  for (const [value, message] of required) if (!value) throw toastedFailure(message)
  const [start = 0, end = 0] = [period.start, period.end].map(instantOf)
  store.set('StartDateTimeMS', start)
  store.set('EndDateTimeMS', end)
  const now = await schoolNow()
  if (!isSharing() && start < now) throw toastedFailure(START_IN_PAST)
  if (!isSharing() && start > end) throw toastedFailure(END_BEFORE_START)
  return { start, end, now }
}

/** Schedules a quiz or a placement test. */
async function assignToSections(mode: Mode, recipients: Extract<Recipients, { sections: unknown }>, { start, end }: Times) {
  const { sections, studentIds, scheduleDetailId } = recipients
  store.set('scheduleDetailId', scheduleDetailId)
  const attributes = [
    xml`createdBy="${store.get('UserID')}" testAssetId="${store.get('assetid')}" startDate="${wireTime(start)}" endDate="${wireTime(end)}"`,
    xml` classIds="${sections.map(({ classId }) => classId).join()}" sectionIds="${sections.map(({ sectionId }) => sectionId).join()}"`,
    xml` userIds="${studentIds.join()}" scheduleDetailId="${scheduleDetailId}"`,
  ]
  const request = xml`<GetLBQAssigns><GetLBQAssign ${attributes}/></GetLBQAssigns>`
  const reply = await sendGeneralWebServiceRequest(request, { method: 'GetLBQAssign', isZipRequired: 0 })
  if (mode !== 'quiz') requireSuccess(reply)
  else if (jsonStatusOf(reply) !== 'S001') throw toastedFailure(notScheduled('Quiz'))
}

async function assignActivity(section: Section, recipients: Extract<Recipients, { groupIds: string }>, times: Times) {
  const [type] = await gradableAssignmentTypes()
  const typeId = type?.id ?? 'null'
  const topicId = store.get('ChapterDropDown') || '0'
  store.set('ActivityPoolTypeID', typeId)
  store.set('ChapterDropDown', topicId)
  const reply = await sendAssign({
    ...recipients,
    type: assetTypes(),
    classSectionId: section.id,
    subjectId: section.subjectId ?? '',
    topicId,
    assetIds: store.get('assetid'),
    start: times.start,
    end: isSharing() ? store.get('academicEndDate') : times.end,
    plan: { lessonPlanAssetId: store.get('lessonPlanAssetId'), planClassId: store.get('planClassId'), typeId },
    isDirect: isZORVThemeRequired,
  })
  requireSuccess(reply)
  if (!isZORVThemeRequired) await keepSchedules(await hndlWSResp(reply), section, times.now)
}

function assetTypes(): string {
  if (isSharing()) return 'LearningResources'
  return store.get(store.get('launchOrAssign') === '4' ? 'AssignmentType' : 'inClassScType')
}

function requireSuccess({ exception, statusCode }: Reply): void {
  const type = store.get('inClassScType')
  if (exception) throw toastedFailure(ERROR_NETWORK_NOT_AVAILABLE)
  if (statusCode !== 'S001') throw toastedFailure(statusCode === 'S003' ? alreadyAssigned(type) : notScheduled(type))
}

/** With the classic theme the reply carries the new schedules, which the device's lists show at once. */
async function keepSchedules(content: Element, section: Section, now: number): Promise<void> {
  const type = store.get('inClassScType')
  const outcome = assignOutcome(content)
  if (outcome === 'alreadyAssigned') throw toastedFailure(alreadyAssigned(type))
  if (outcome === 'refused' || !listsStudents(content)) throw toastedFailure(notScheduled(type))
  await storeAssigned(content, {
    classSectionId: section.id,
    // Reports name the subject by its own id. Under the plan's id, which the key may hold, the schedule would be stored twice.
    subjectId: section.subjectId ?? '',
    topicId: storedTopicId(),
    assignedOn: formatDate(now, DATE_TIME_FRMT_SQLITE),
  }).catch(error => {
    // The failure has been toasted. The schedule exists all the same, and the next report brings it.
    if (!(error instanceof ShownFailure)) throw error
  })
  if (assetTypes().split(',').includes('LearningResources')) shareDigitalAssests(content)
}

/** Only lessons and the live class write `inClassTopicId`; after a list it would name an earlier item's chapter. */
function storedTopicId(): string {
  const isFromList = ['Tests', 'Activities'].includes(store.get('previousPageName'))
  return (!isFromList && store.get('inClassTopicId')) || store.get('ChapterDropDown')
}
