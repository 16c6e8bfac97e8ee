/*
 * Checks what inClassQuizWsRequest leaves behind on a simulated device: the opened page, the
 * stored keys and the toasts. The helper share supplies one fixed resource, a period and the page
 * to return to, so a case varies little more than the kind. Login keys are set before each test,
 * because a learning resource without a stored end of the academic year leads to a new login.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ShownFailure } from '../../base/failure'
import { store } from '../../base/store/store'
import { encryptSenData } from '../../plugin/encryption'
import { fillTables, setSchoolFaults, toasts } from '../../testing/device'
import { openedPages, resetDevice, setKeys } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { inClassQuizWsRequest } from './shareLessonResource'

/**
 * navigator.onLine is a read-only getter, so the offline case can change it only through a spy on
 * its get access.
 */
const isOnline = vi.spyOn(navigator, 'onLine', 'get')
const resource = { assetId: '51', resourceId: '5', name: 'Film', resType: 'Digital Assets', chapterId: '9', lessonPlanId: '71' }
const share = (kind: Parameters<typeof inClassQuizWsRequest>[0]['kind']) =>
  inClassQuizWsRequest({ ...resource, kind, scheduleDetailId: '88' }, 'LessonPreview')

beforeEach(async () => {
  await resetDevice()
  const [Password] = await encryptSenData(['teacher'])
  setKeys({ loginName: 'teacher', Password })
})

// The second case offers no InClassAssessment type, and 113 is expected rather than the 110 of
// Homework. A lab activity skips the lookup of the type, so its ActivityPoolTypeID stays empty.
test.each([
  ['Learning Resource', [{ AssignmentTypeId: '114', Name: 'InClassAssessment' }], '3', '114'],
  ['Learning Resource', [{ AssignmentTypeId: '110', Name: 'Homework' }], '3', '113'],
  ['LabActivity', [], '2', ''],
] as const)('%s goes to the assign page, with the types %j', async (kind, types, launchOrAssign, ActivityPoolTypeID) => {
  // With a date stored, a learning resource takes the path on which a failed refresh of the
  // teacher's record is tolerated.
  setKeys({ academicEndDate: '2027/03/31 23:59:59' })
  if (types.length) await fillTables({ AssignmentTypes: [...types] })
  await share(kind)
  expect(openedPages()).toEqual(['AssignActivity'])
  expect({ ...localStorage }).toMatchObject({ launchOrAssign, resid: '5', assetid: '51', TopicId: '9', scheduledetailid: '88' })
  expect([store.get('ActivityPoolTypeID'), store.get('previousPageName')]).toEqual([ActivityPoolTypeID, 'LessonPreview'])
})

// The empty date takes the path through the login, the outdated one the path through the refresh.
// Both must end with a date in the future.
test.each(['', '3/31/2020 11:59:59 PM'])(
  'shares until the end of the present academic year, with "%s" on the device',
  async academicEndDate => {
    await signInTeacher()
    setKeys({ academicEndDate })
    await share('Learning Resource')
    expect(Date.parse(store.get('academicEndDate'))).toBeGreaterThan(Date.now())
    expect(openedPages()).toEqual(['AssignActivity'])
  },
)

// The network is checked before the kind, so a test that is shared offline gets the network
// message and not the one about the feature.
test.each([
  ['Test', () => {}, 'Feature not available'],
  ['Test', () => isOnline.mockReturnValue(false), 'No network connection please try again later'],
  ['Learning Resource', () => setSchoolFaults([{ fault: 'serverError' }]), 'No network connection please try again later'],
] as const)('%s stays on the page (%#)', async (kind, arrange, message) => {
  await arrange()
  await expect(share(kind)).rejects.toThrow(ShownFailure)
  await expect.poll(toasts).toEqual([message])
  expect(openedPages()).toEqual([])
})
