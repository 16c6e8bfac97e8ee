import { type Xml, xml } from '../wire/xml'
import type { ScheduleScope } from './editRemarks'

/** Which schedules of a course the school is asked for. Observations come with the assignments. */
export type Wanted =
  | { extent: 'all'; kind: 'test' | 'assignment' | 'labActivity' | 'lesson' }
  | { extent: 'pending' /** Also keeps the resources, which the school sends unasked. */; withResources?: boolean }
  | { extent: 'one'; kind: 'test' | 'resource'; scheduleId: string }

const ALL = xml`Status="all" DaysCount="0"`
const PENDING = xml`Status="pending" DaysCount="10"`

const wrappers = {
  test: (attributes: Xml) => xml`<TestReports><TestReport ${attributes}/></TestReports>`,
  assignment: (attributes: Xml) => xml`<AssignmentReports><AssignmentReport ${attributes}/></AssignmentReports>`,
  labActivity: (attributes: Xml) => xml`<LabActivityReports><LabActivityReport ${attributes}/></LabActivityReports>`,
}

export function reportRequest(scope: ScheduleScope, wanted: Wanted): Xml {
  const { userId, classSectionId, subjectId } = scope
  const course = xml`userid="${userId}" classSectionId="${classSectionId}" subjectId="${subjectId}"`
  if (wanted.extent === 'pending') return xml`${Object.values(wrappers).map(wrap => wrap(xml`${course} ${PENDING}`))}`
  if (wanted.extent === 'one' && wanted.kind === 'resource') return singleScheduleRequest(scope, 'LearningResources', wanted.scheduleId)
  if (wanted.extent === 'one') return wrappers.test(xml`${course} scheduleId="${wanted.scheduleId}" ${ALL}`)
  if (wanted.kind !== 'lesson') return wrappers[wanted.kind](xml`${course} ${ALL}`)
  return xml`<LessonReport><LessonReport UserId="${userId}" ClassSectionId="${classSectionId}" SubjectId="${subjectId}"/></LessonReport>`
}

/** Whether a request asks for one resource. Reports are zipped in any case, but this request has to ask for it. */
export const isForOneResource = (wanted: Wanted) => wanted.extent === 'one' && wanted.kind === 'resource'

/** Asks for one schedule with its students, also if its period is over. `type` is "Test" or "LearningResources". */
export const singleScheduleRequest = ({ userId, classSectionId, subjectId }: ScheduleScope, type: string, scheduleId: string) => xml`
  <getSingleAssignDetails>
    <AssignDetails userId="${userId}" classSectionId="${classSectionId}" scheduleUserId="0" subjectId="${subjectId}"
      scheduleId="${scheduleId}" type="${type}" appCode="" topicId="0"/>
  </getSingleAssignDetails>`
