import { type ChosenLevels, type GradedStudent, gradingsRequest, isGraded, NOT_GRADED } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { elementsOf, type Xml, xml } from '../../../base/wire/xml'
import { toastedFailure } from '../../../plugin/toast'
import { sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp } from '../../../webservice/zip'
import { readLevelMarks, storeLevelMarks, storeRubrics } from './rubricTables'
import type { LevelMarks } from './runningTotal'

/** Returns the marks that the levels have at the school now. */
async function sendWsForRublicLevelData(): Promise<LevelMarks> {
  const levels = elementsOf(await request(xml`<RubricLevelMarks/>`, SERVER_ERROR, 0), 'RubricLevel')
  if (!levels.length) throw toastedFailure(SERVER_ERROR)
  await storeLevelMarks(levels)
  return readLevelMarks()
}

/** Fetches the rubrics and every student's choices into the scratch tables, and returns the marks of the levels. */
export async function loadOfflineActivity(): Promise<LevelMarks> {
  const id = store.get('OfflineActivityId')
  const course = xml`classSectionId="${store.get('ClassSectionId')}" subjectId="${store.get('subjectId')}"`
  const query = xml`<OfflineActivityRubrics ScheduleDetailID="${id}" ${course} OfflineActivityId="${id}" PlanClassID="${store.get('planclasid')}"/>`
  const rubrics = request(xml`<OfflineActivityRubrics>${query}</OfflineActivityRubrics>`, SERVER_ERROR)
  const [levelMarks, content] = await Promise.all([sendWsForRublicLevelData(), rubrics])
  await storeRubrics(content, levelMarks)
  return levelMarks
}

/** Sends the levels that the teacher has chosen. Shows a toast and throws unless they are accepted. */
export async function sendWSForUpdateRubricsData(student: GradedStudent, chosen: ChosenLevels): Promise<void> {
  const scope = { userId: store.get('UserID'), classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  if (!isGraded(await request(gradingsRequest(scope, student, chosen), NOT_GRADED))) throw toastedFailure(NOT_GRADED)
}

async function request(operation: Xml, refusalMessage: string, isZipRequired?: 0): Promise<Element> {
  return hndlWSResp(await sendGeneralWebServiceRequest(operation, { isZipRequired }), { refusalMessage })
}
