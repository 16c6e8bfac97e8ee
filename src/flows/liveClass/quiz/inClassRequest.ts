/*
 * Builds an assign request from the store keys and the roster, sends it, and lets only a reply
 * that lists scheduled students through. The keys must therefore be set before the call, as
 * `launchQuiz` does. The caller then reads the report in the reply and turns it into a map of
 * students with `scheduledStudents`.
 */
import { store } from '../../../base/store/store'
import { attributeOf, elementsOf } from '../../../base/wire/xml'
import { toastedFailure } from '../../../plugin/toast'
import { hndlWSResp } from '../../../webservice/zip'
import { notScheduled } from '../../assigning/assignMessages'
import { assignOutcome, listsStudents } from '../../assigning/assignReply'
import { sendAssign } from '../../assigning/assignRequest'
import { getStudentIds } from '../roster'

/** Schedules the work that the keys name for the whole section, and returns the reply. Shows a toast and rejects unless it is scheduled. */
export async function sendInClassRequest(): Promise<Element> {
  // Kept apart from the type that is sent: when `launchOrAssign` is '3' the request says
  // 'LearningResources', while the toasts still name this one.
  const type = store.get('inClassScType')
  const reply = await sendAssign({
    type: store.get('launchOrAssign') === '3' ? 'LearningResources' : type,
    classSectionId: store.get('ClassSectionId'),
    subjectId: store.get('subjectId'),
    topicId: store.get('TopicId'),
    assetIds: store.get('assetid'),
    studentIds: await getStudentIds(),
    start: Number(store.get('StartDateTimems')),
    end: Number(store.get('EndDateTimems')),
    plan: {
      lessonPlanAssetId: store.get('lessonPlanAssetId'),
      planClassId: store.get('planClassId'),
      typeId: store.get('ActivityPoolTypeID'),
    },
  })
  const content = await hndlWSResp(reply, { isAlwaysZip: !!reply.zipFile, refusalMessage: notScheduled(type) })
  const outcome = assignOutcome(content)
  if (outcome === 'alreadyAssigned') throw toastedFailure(`${type} is already scheduled`)
  // A reply that is not refused but lists no students counts as a failure too, since a launch
  // needs an attendance row for each student.
  if (outcome === 'refused' || !listsStudents(content)) throw toastedFailure(notScheduled(type))
  return content
}

/** Returns each scheduled student's `ScheduleUserID` by student id. */
export const scheduledStudents = (report: Element): Record<string, string> =>
  Object.fromEntries(elementsOf(report, 'UserDetails').map(user => [attributeOf(user, 'StudentID'), attributeOf(user, 'ScheduleUserID')]))
