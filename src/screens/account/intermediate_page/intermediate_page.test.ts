/*
 * Checks the page that hands the teacher over to a web module. The successful cases send the
 * request that the app would have opened in a window and read the module's answer, which proves
 * that the module can understand the sign-in. The others check that the teacher is led back to the
 * page they came from, whether they return, decline or meet a failure.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../../base/store/store'
import { reachableAddress } from '../../../base/wire/serverAddress'
import { services } from '../../../device/services'
import { encryptSenData } from '../../../plugin/encryption'
import { toasts } from '../../../testing/device'
import { open, resetDevice, setKeys, setSettings, spies } from '../../../testing/screen'
import { waitFor } from '../../../testing/waits'

beforeEach(async () => {
  await resetDevice()
  // The key comes from the served settings, so that what the app encrypts with it can be read by
  // the module that answers.
  const { reportsPublicKey } = await (await fetch('/settings.json')).json()
  setSettings({ reportsPublicKey, teacherWebApp: 'https://demo.school/TeacherWeb/?' })
  // The store holds the password encrypted, and the reports module decrypts it before use, so a
  // plain "teacher" would not do here.
  const [Password = ''] = await encryptSenData(['teacher'])
  const teacher = { UserID: 501, UserName: 'teacher', loginName: 'teacher', schoolcode: 'DEMO', organizationId: 7, Password }
  // `currentPage` is where the way back leads. The codes and ids after it are read by single
  // modules: the class and subject by the teacher web app, the schedule by the survey, and the
  // asset by the reports of a book.
  const keys = { ...teacher, currentPage: 'LearningTools', classCode: 'C7', subjectCode: 'MAT', surveyScheduleUserId: 8501, assetId: 'B1' }
  setKeys(keys)
})

const visit = (keys: { FromPage: string; isFromPage?: string; redirectTo?: string }) => open('intermediate_page', { keys })

/** Returns the text that the web module shows for the request that the app sent. */
async function moduleText(): Promise<string> {
  // Takes the latest window request. If no window was opened, the address is empty.
  const [{ address, form }] = spies.openWindow.mock.lastCall?.[0] ?? [{ address: '' }]
  // A request with a form is posted, even if the form is empty, as for the survey. Without a form
  // this is a plain GET.
  const reply = await fetch(reachableAddress(address), form && { method: 'POST', body: new URLSearchParams(form) })
  const { body } = new DOMParser().parseFromString(await reply.text(), 'text/html')
  // Each element's text starts on a new line, which the check for absent texts relies on.
  return [...body.querySelectorAll('h1, p, div')].map(({ textContent }) => textContent).join('\n')
}

const WELCOME = "Welcome, Meera D'Costa"

// Each row has a name, the keys, the texts that must appear and one that must not start a line. In
// the row for a book, `ClassId` is 19 and `classId` is 17, so "cid19" proves which of the two is
// sent. "ciC7:" followed by a line break proves that the dashboard gets a class without a subject.
test.each([
  ['the reports', { FromPage: 'reportPage' }, ['Reports', 'SCodeDEMO'], 'from'],
  [
    'the reports of a book',
    { FromPage: 'reportPage', isFromPage: 'Ebook', ClassId: '19', classId: '17' },
    ['Reports', 'frommobileebook', 'aidB1', 'cid19'],
    'ptreports',
  ],
  ['those of placement tests', { FromPage: 'placementTestReportPage', isFromPage: 'Ebook' }, ['Reports', 'fromptreports'], 'aid'],
  ['the survey', { FromPage: 'survey' }, ['Survey', 'Survey8501'], 'pwd'],
  ['the teacher web app', { FromPage: 'nuxPage', redirectTo: 'DashboardNew' }, ['Teacher web app', 'ciC7:\n'], 'MAT'],
  ['the teacher web app at a subject', { FromPage: 'nuxPage', redirectTo: 'Tests' }, ['Teacher web app', 'ciC7:MAT:\n'], 'pwd'],
])('%s know the teacher', async (_, keys, texts, absent) => {
  await visit(keys)
  const text = await moduleText()
  for (const expected of [WELCOME, ...texts]) expect(text).toContain(expected)
  expect(text).not.toContain(`\n${absent}`)
})

test('offers a way back, and takes it when the app returns to the foreground', async () => {
  await visit({ FromPage: 'reportPage' })
  await page.getByRole('button', { name: 'Back' }).click()
  expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['LearningTools'])
  // Forgets the return by the button, so that the next expectation can be met only by the return
  // that the event causes.
  spies.openPage.mockClear()
  document.dispatchEvent(new Event('visibilitychange'))
  await waitFor(() => expect(spies.openPage).toHaveBeenCalledWith(['LearningTools']))
})

test('a teacher who declines to leave the app is led back', async () => {
  // `false` stands for a teacher who declined to open the window.
  spies.openWindow.mockResolvedValueOnce(false)
  await visit({ FromPage: 'reportPage' })
  await waitFor(() => expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['LearningTools']))
})

// Each row has a name, a step that causes the failure, the module and the expected message. The
// two values for `onLine` match the two network checks in `handOver`, before and after the module
// is prepared. The error about storage begins with a colon because its text is appended directly
// to the general message.
test.each<[string, () => unknown, string, string]>([
  [
    'there is no network',
    () => vi.spyOn(Navigator.prototype, 'onLine', 'get').mockReturnValueOnce(false),
    'reportPage',
    'No network connection please try again later',
  ],
  [
    'the network goes meanwhile',
    () => vi.spyOn(Navigator.prototype, 'onLine', 'get').mockReturnValueOnce(true).mockReturnValueOnce(false),
    'reportPage',
    'No network connection please try again later',
  ],
  [
    'the device cannot keep who the teacher is',
    () => vi.spyOn(services.StoreToSharedPreferences, 'StoreRedirection').mockRejectedValueOnce(new Error(': no space left')),
    'reportPage',
    'Something went wrong please try later: no space left',
  ],
  ['the password cannot be read', () => store.set('Password', ''), 'reportPage', 'Something went wrong please try later'],
  [
    'the school does not encrypt',
    () => vi.spyOn(services.WS1, 'WS1').mockResolvedValueOnce({ responseCode: 200, response: '<R><StatusCode>E001</StatusCode></R>' }),
    'survey',
    'Server error, please try again later.',
  ],
])('leads back when %s', async (_, prepare, FromPage, message) => {
  // Has to come before the visit, since the page starts the handover as soon as it is ready.
  prepare()
  await visit({ FromPage })
  expect(toasts()).toContain(message)
  // "Exactly once" catches a failure that would lead back twice.
  expect(spies.openPage).toHaveBeenCalledExactlyOnceWith(['LearningTools'])
  expect(spies.openWindow).not.toHaveBeenCalled()
})
