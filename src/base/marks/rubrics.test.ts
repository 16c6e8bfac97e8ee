/*
 * Sends rubric levels through the web service function and reads them back, so the builders of the
 * requests and the readers of the replies are checked against each other.
 */
import { beforeEach, expect, test } from 'vitest'
import { resetDevice } from '../../testing/screen'
import { sendGeneralWebServiceRequest } from '../../webservice/request'
import type { Xml } from '../wire/xml'
import { gradesRequest, gradingsRequest, isGraded, readGrades } from './rubrics'

beforeEach(resetDevice)

const scope = { userId: '501', classSectionId: '17901', subjectId: '1701100' }
const student = { studentId: '1790104', scheduleUserId: '840104' }

const ask = async (request: Xml) => (await sendGeneralWebServiceRequest(request)).data
const grade = async (levels: Record<string, string>) =>
  isGraded(await ask(gradingsRequest(scope, student, new Map(Object.entries(levels)))))

test('levels reach the school and are read back; empty choices are left out and unknown ones refused', async () => {
  // The calls run in order, and the levels read back below depend on it: the second replaces 7411
  // with 7412, while `gradingsRequest` drops the empty choice for 742. The refused level 9 leaves
  // 741 at 7412.
  const outcomes = [await grade({ 741: '7411' }), await grade({ 741: '7412', 742: '', 743: '7434' }), await grade({ 741: '9' })]
  expect(outcomes).toEqual([true, true, false])
  const { rubrics, chosen } = readGrades(await ask(gradesRequest(scope, student)))
  expect(rubrics.map(({ name, levels }) => `${name} ${levels.length}`)).toEqual(['Understanding 4', 'Method 4', 'Presentation 4'])
  expect(Object.fromEntries(chosen)).toEqual({ 741: '7412', 743: '7434' })
})
