import { type GradedStudent, gradingsRequest, isGraded, NOT_GRADED } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { elementsOf, type Xml, xml } from '../../../base/wire/xml'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp } from '../../../webservice/zip'
import { readChoices, readLevelMarks, storeLevelMarks, storeRubrics } from './rubricTables'
import type { LevelMarks } from './runningTotal'

/** Returns the marks of the levels. They are fetched only while none are stored. */
export async function sendWsForRublicLevelData(): Promise<LevelMarks> {
  const stored = await readLevelMarks()
  if (stored.size) return stored
  const levels = elementsOf(await request(xml`<RubricLevelMarks/>`, SERVER_ERROR, 0), 'RubricLevel')
  if (!levels.length) throw toastedFailure(SERVER_ERROR)
  await storeLevelMarks(levels)
  return readLevelMarks()
}

/** Fetches the rubrics and every student's choices into the scratch tables. */
export async function loadOfflineActivity(levelMarks: LevelMarks): Promise<void> {
  const id = store.get('OfflineActivityId')
  const course = xml`classSectionId="${store.get('ClassSectionId')}" subjectId="${store.get('subjectId')}"`
  const query = xml`<OfflineActivityRubrics ScheduleDetailID="${id}" ${course} OfflineActivityId="${id}" PlanClassID="${store.get('planclasid')}"/>`
  await storeRubrics(await request(xml`<OfflineActivityRubrics>${query}</OfflineActivityRubrics>`, SERVER_ERROR), levelMarks)
}

/** Sends the student's stored choices of all categories. Shows a toast and throws unless they are accepted. */
export async function sendWSForUpdateRubricsData(student: GradedStudent): Promise<void> {
  const scope = { userId: store.get('UserID'), classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  const levelsOf = await readChoices()
  if (!isGraded(await request(gradingsRequest(scope, student, levelsOf(student.studentId)), NOT_GRADED))) throw toastedFailure(NOT_GRADED)
}

async function request(operation: Xml, refusalMessage: string, isZipRequired?: 0): Promise<Element> {
  return hndlWSResp(await sendGeneralWebServiceRequest(operation, { isZipRequired }), { refusalMessage })
}
