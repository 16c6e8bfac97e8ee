import { type Xml, xml } from '../wire/xml'
import type { ScheduleScope } from './editRemarks'

/** Which schedules of a course the school is asked for. Observations come with the assignments. */
export type Wanted =
  | { extent: 'all'; kind: 'test' | 'assignment' | 'labActivity' | 'lesson' }
  | { extent: 'pending' /** Also keeps the resources, which the school sends unasked. */; withResources?: boolean }
  | { extent: 'one'; kind: 'test'; scheduleId: string }

const ALL = xml`Status="all" DaysCount="0"`
const PENDING = xml`Status="pending" DaysCount="10"`

const wrappers = {
  test: (attributes: Xml) => xml`<TestReports><TestReport ${attributes}/></TestReports>`,
  assignment: (attributes: Xml) => xml`<AssignmentReports><AssignmentReport ${attributes}/></AssignmentReports>`,
  labActivity: (attributes: Xml) => xml`<LabActivityReports><LabActivityReport ${attributes}/></LabActivityReports>`,
}

export function reportRequest({ userId, classSectionId, subjectId }: ScheduleScope, wanted: Wanted): Xml {
  const course = xml`userid="${userId}" classSectionId="${classSectionId}" subjectId="${subjectId}"`
  if (wanted.extent === 'pending') return xml`${Object.values(wrappers).map(wrap => wrap(xml`${course} ${PENDING}`))}`
  if (wanted.extent === 'one') return wrappers.test(xml`${course} scheduleId="${wanted.scheduleId}" ${ALL}`)
  if (wanted.kind !== 'lesson') return wrappers[wanted.kind](xml`${course} ${ALL}`)
  return xml`<LessonReport><LessonReport UserId="${userId}" ClassSectionId="${classSectionId}" SubjectId="${subjectId}"/></LessonReport>`
}
