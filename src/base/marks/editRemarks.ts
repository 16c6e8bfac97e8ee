import { WEB_SERVICE_RESPONSE_SUCCESS } from '../codes/replyStatus'
import { nameList } from '../text/nameList'
import { attributeOf, elementsOf, type Xml, xml } from '../wire/xml'
import type { ValueName, ValueTexts } from './typedValues'

/** The teacher, class section and subject that a schedule belongs to. */
export interface ScheduleScope {
  userId: string
  classSectionId: string
  subjectId: string
}

/** Only the remarks of a test go alone; for other work, the school may take a missing value for none. */
export interface MarksAndRemarks extends Partial<ValueTexts> {
  scheduleUserId: string
  remarks: string
}

/** Builds the request that stores marks and remarks. The element is called `Assignment` for every kind of work. */
export const editRemarksRequest = ({ userId, classSectionId, subjectId }: ScheduleScope, students: readonly MarksAndRemarks[]) =>
  xml`<EditReMarkss><EditReMarks UserId='${userId}' ClassSectionId='${classSectionId}' SubjectId='${subjectId}'>${students.map(studentElement)}</EditReMarks></EditReMarkss>`

function studentElement({ scheduleUserId, marks, remarks }: MarksAndRemarks) {
  // Listed by name, so that the compiler finds a value that is not sent.
  const attributes: Record<Exclude<ValueName, 'remarks'>, Xml> = { marks: marks ? xml` Marks='${marks}'` : xml`` }
  return xml`<Assignment ScheduleUserId='${scheduleUserId}'${Object.values(attributes)}>${remarks}</Assignment>`
}

/** A student's marks as the school has stored them. A value is null if the reply does not give it. */
interface Confirmation {
  result: string | null
  submittedStatus: string | null
}

/** Returns the school's confirmation for one student, or undefined if the reply refuses or does not name the student. */
export function confirmationFor(scheduleUserId: string, content: Element): Confirmation | undefined {
  const element = elementsOf(content, 'EditReMarks').find(element => attributeOf(element, 'ScheduleUserId') === scheduleUserId)
  if (!element || attributeOf(element, 'Status') !== WEB_SERVICE_RESPONSE_SUCCESS) return undefined
  return { result: attributeOf(element, 'Result') || null, submittedStatus: attributeOf(element, 'SubmittedStatus') || null }
}

export const MARKS_NOT_UPDATED = 'Marks/Remarks is not updated, Please try after some time'

/** Tells a teacher who shares the device that only a colleague's evaluations wait in the schedules that she chose. */
export const noOwnEvaluations = (action: 'discard' | 'upload') =>
  `None of your own evaluations wait there. Only the teacher who made one can ${action} it.`

export const EVALUATIONS_UPLOADED = 'The evaluations were uploaded.'

/** The toast for marks that were sent after the student had handed in newer work than the teacher has seen. */
export const handedInAgain = (name: string) => `${name} has handed in again since you opened the work. Please check the marks.`

/** The toast for students whose marks were refused. */
export const refusalMessage = (names: readonly string[]) => `${nameList(names)}: ${MARKS_NOT_UPDATED}`
