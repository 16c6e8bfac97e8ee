import { type ChosenLevels, type GradedStudent, gradingsRequest, isGraded, NOT_GRADED } from '../../../base/marks/rubrics'
import { store } from '../../../base/store/store'
import { SERVER_ERROR } from '../../../base/text/messages'
import { elementsOf, type Xml, xml } from '../../../base/wire/xml'
import { toastedFailure } from '../../../plugin/toast'
import { presentContent } from '../../../webservice/presentContent'
import { type RequestOptions, sendGeneralWebServiceRequest } from '../../../webservice/request'
import { hndlWSResp, type ZipStep } from '../../../webservice/zip'
import { readLevelMarks, storeLevelMarks, storeRubrics } from './rubricTables'

/** The level list, and the rubrics with every student's choices. */
interface RubricContent {
  levels: readonly Element[]
  rubrics: Element
}

/** Fetches the marks of the levels, the rubrics and every student's choices into their tables. Shows a toast and throws after a failure. */
export async function loadOfflineActivity(): Promise<void> {
  const content = await fetchRubrics(async (operation, options) =>
    hndlWSResp(await sendGeneralWebServiceRequest(operation, options), { refusalMessage: SERVER_ERROR }),
  )
  if (!content) throw toastedFailure(SERVER_ERROR)
  await storeOfflineActivity(content)
}

/** Fetches the same for a save, which may have to do with what is stored: see `presentContent`. */
export const presentRubrics = (step?: ZipStep) => fetchRubrics((operation, options) => presentContent(operation, options, step))

/** With `studentId`, the choices for other students stay as they were: see `storeRubrics`. */
export async function storeOfflineActivity({ levels, rubrics }: RubricContent, studentId?: string): Promise<void> {
  await storeLevelMarks(levels)
  await storeRubrics(rubrics, await readLevelMarks(), studentId)
}

/** Returns nothing unless the school has sent all of it. */
async function fetchRubrics(
  fetchContent: (operation: Xml, options?: RequestOptions) => Promise<Element | undefined>,
): Promise<RubricContent | undefined> {
  const id = store.get('OfflineActivityId')
  const course = xml`classSectionId="${store.get('ClassSectionId')}" subjectId="${store.get('subjectId')}"`
  const query = xml`<OfflineActivityRubrics ScheduleDetailID="${id}" ${course} OfflineActivityId="${id}" PlanClassID="${store.get('planclasid')}"/>`
  const [levelList, rubrics] = await Promise.all([
    fetchContent(xml`<RubricLevelMarks/>`, { isZipRequired: 0 }),
    fetchContent(xml`<OfflineActivityRubrics>${query}</OfflineActivityRubrics>`),
  ])
  const levels = levelList ? elementsOf(levelList, 'RubricLevel') : []
  return levels.length && rubrics ? { levels, rubrics } : undefined
}

/** Sends all levels of a student. Shows a toast and throws unless they are accepted. */
export async function sendWSForUpdateRubricsData(student: GradedStudent, levels: ChosenLevels): Promise<void> {
  const scope = { userId: store.get('UserID'), classSectionId: store.get('ClassSectionId'), subjectId: store.get('subjectId') }
  const reply = await sendGeneralWebServiceRequest(gradingsRequest(scope, student, levels))
  if (!isGraded(await hndlWSResp(reply, { refusalMessage: NOT_GRADED }))) throw toastedFailure(NOT_GRADED)
}
