import { type ChosenLevels, type GradedStudent, gradingsRequest, isGraded, NOT_GRADED } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { elementsOf, type Xml, xml } from '../../../base/wire/xml'
import { toastedFailure } from '../../../plugin/toast'
import { presentContent } from '../../../webservice/presentContent'
import { type RequestOptions, sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, type ZipStep } from '../../../webservice/zip'
import { readLevelMarks, storeLevelMarks, storeRubrics } from './rubricTables'

/** Fetches the marks of the levels, the rubrics and every student's choices into their tables. Shows a toast and throws after a failure. */
export async function loadOfflineActivity(): Promise<void> {
  const areStored = await fetchRubrics(async (operation, options) =>
    hndlWSResp(await sendGeneralWebServiceRequest(operation, options), { refusalMessage: SERVER_ERROR }),
  )
  if (!areStored) throw toastedFailure(SERVER_ERROR)
}

/** Does the same before a save, which may have to do with the stored ones: see `presentContent`. */
export const refreshOfflineActivity = (step?: ZipStep) => fetchRubrics((operation, options) => presentContent(operation, options, step))

/** Returns whether the school has sent all of it. */
async function fetchRubrics(fetchContent: (operation: Xml, options?: RequestOptions) => Promise<Element | undefined>): Promise<boolean> {
  const id = store.get('OfflineActivityId')
  const course = xml`classSectionId="${store.get('ClassSectionId')}" subjectId="${store.get('subjectId')}"`
  const query = xml`<OfflineActivityRubrics ScheduleDetailID="${id}" ${course} OfflineActivityId="${id}" PlanClassID="${store.get('planclasid')}"/>`
  const [levelList, rubrics] = await Promise.all([
    fetchContent(xml`<RubricLevelMarks/>`, { isZipRequired: 0 }),
    fetchContent(xml`<OfflineActivityRubrics>${query}</OfflineActivityRubrics>`),
  ])
  const levels = levelList ? elementsOf(levelList, 'RubricLevel') : []
  if (!levels.length || !rubrics) return false
  await storeLevelMarks(levels)
  await storeRubrics(rubrics, await readLevelMarks())
  return true
}

/** Sends all levels of a student. Shows a toast and throws unless they are accepted. */
export async function sendWSForUpdateRubricsData(student: GradedStudent, levels: ChosenLevels): Promise<void> {
  const scope = { userId: store.get('UserID'), classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  const reply = await sendGeneralWebServiceRequest(gradingsRequest(scope, student, levels))
  if (!isGraded(await hndlWSResp(reply, { refusalMessage: NOT_GRADED }))) throw toastedFailure(NOT_GRADED)
}
