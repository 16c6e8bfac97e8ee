/*
 * Opens the instruction page in a browser, with stubbed replies or with faults set at the school,
 * and checks what is shown, stored, toasted and opened. Each test starts from a reset device on
 * which a user and a test are chosen. The page does not wait for its instructions, so checks on
 * them have to poll.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { textToBase64 } from '../../../base/text/base64'
import { selectRecords } from '../../../database/access'
import { goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import { expectOpened, open, openedPages, resetDevice, setKeys, spies, tap } from '../../../testing/screen'
import { answerWith } from '../../../testing/stubbedReplies'

const NO_NETWORK = 'No network connection please try again later'

beforeEach(async () => {
  await resetDevice()
  // The first test seeds a row with this same id, which is where the instructions must be stored.
  setKeys({ UserID: 501, AssetId: 170202701 })
})

const answerWithInstructions = (...entries: object[]) => answerWith('GetAssessmentInstructions', JSON.stringify({ instructions: entries }))
const shown = () => document.querySelector('.instructions')?.textContent.trim()

test('shows and stores the first instructions, normalised, and runs nothing in them', async () => {
  // One sample for several rules: double quotes in the text become single ones, the escaped space
  // becomes two, the apostrophe in a quoted attribute survives, and the event handler is dropped.
  const markup = `<p>Say "नमस्ते"&amp;nbsp;now</p><img src="data:," alt="Newton's cradle" onerror="document.title = 1">`
  answerWithInstructions({ instructionXML: textToBase64(markup) }, { instructionXML: textToBase64('Second') })
  // The row with `TestID` 5 belongs to another test and must stay null, which shows that the
  // update is limited to one test.
  await open('instruction', { tables: { Tests_metadata: [{ TestID: 170202701 }, { TestID: 5 }] } })
  await expect.poll(shown).toBe("Say 'नमस्ते'\u00a0\u00a0now")
  await expect.element(page.getByRole('img', { name: "Newton's cradle" })).toBeInTheDocument()
  expect(document.querySelector('.instructions [onerror]')).toBeNull()
  expect(await selectRecords(sql`select TestInstruction from Tests_metadata order by Id`)).toEqual([
    { TestInstruction: expect.stringContaining("<p>Say 'नमस्ते'&nbsp;&nbsp;now</p>") },
    { TestInstruction: null },
  ])
})

// Each case is wrapped twice, because `test.each` spreads the outer array into arguments. The
// cases are no entry, an entry without the field, and two whose text cannot be read.
test.each([[[]], [[{}]], [[{ instructionXML: 'no Base64!' }]], [[{ instructionXML: '/w==' }]]])(
  '%j counts as no instructions',
  async entries => {
    answerWithInstructions(...entries)
    await open('instruction')
    await expect.poll(shown).toBe('This test has no instructions.')
  },
)

test('a failed request says so and can be repeated', async () => {
  // With `once` only the first request fails, so the repeated one gets its instructions.
  await setSchoolFaults([{ fault: 'serverError', operation: 'Instructions', once: true }])
  await open('instruction')
  await expect.poll(toasts).toEqual([NO_NETWORK, 'Server error, please try again later.'])
  await tap('Try again')
  await expect.element(page.getByText('You have 20 minutes.')).toBeVisible()
})

test('"Start" works while the instructions are still loading', async () => {
  // The reply is held back for 60 seconds, so "Start" must work without it.
  await setSchoolFaults([{ fault: 'slow', operation: 'Instructions', milliseconds: 60_000 }])
  await open('instruction')
  await tap('Start')
  await expectOpened('PreviewTest')
})

test.each(['Start', 'Close'])('"%s" stays on the page offline', async control => {
  await open('instruction')
  // Waits for the load to end before the network goes, so that the single toast comes from the
  // tap.
  await expect.element(page.getByText('You have 20 minutes.')).toBeVisible()
  goOffline()
  await tap(control)
  await expect.poll(toasts).toEqual([NO_NETWORK])
  expect([openedPages(), spies.back.mock.calls]).toEqual([[], []])
})
