import { beforeEach, describe, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { selectRecords } from '../../../database/access'
import { listReplyFolders } from '../../../plugin/files'
import { changeAtSchool, fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { holdNext } from '../../../testing/marks'
import {
  button,
  expectOpened,
  field,
  headings,
  open,
  requests,
  resetDevice,
  setKeys,
  setSettings,
  startOpening,
  tap,
} from '../../../testing/screen'
import { rowsOf } from '../../../testing/storedRows'
import { textsOf } from '../../../testing/testPage'

// Tests of the demo school
const HEAT = 170202701
const ALL_TYPES = 170201701
const FRACTIONS = 170102701
const HOSTILE = 9900701
const EMPTY = 9900703

const NO_SKIPPING = 'Please answer the question you cannot skip and move'

beforeEach(async () => {
  await resetDevice()
  setKeys({ UserID: 501, AssetName: "Asha's test", previousPageName: 'LeaderboardQuiz' })
})

const visit = (AssetId: number) => open('PreviewTest', { keys: { AssetId } })

/** Opens a test that has a settings row, which allows skipping. */
async function visitListed(TestID: number, settings = {}): Promise<void> {
  await fillTables({ Tests_metadata: [{ TestID, ViewType: '', Downloaded: 0, ...settings }] })
  await visit(TestID)
}

const textOf = (selector: string) => document.querySelector(selector)?.textContent.trim()
const option = (text: string) => page.getByLabelText(text)
const fetches = () => requests('<PreviewTests>').length

async function goToQuestion(number: number): Promise<void> {
  while (Number(textOf('#questionNo')) < number) await tap('Next')
}

describe('loading', () => {
  test('can be left while the request hangs', async () => {
    const request = holdNext('request', 'PreviewTests')
    await startOpening('PreviewTest', { keys: { AssetId: HEAT } })
    await request.isHeld
    await tap('Exit')
    await expectOpened('LeaderboardQuiz')
    request.release()
  })

  test('shows a corrected test as the school has it now, and the stored one while the school cannot be reached', async () => {
    await visitListed(HEAT)
    expect(headings()).toEqual(["Test Name: Asha's test", 'Question 1 of 4'])
    expect(requests('<PreviewTests>')[0]).toContain(
      `<XmlData><PreviewTests><PreviewTest userid=" 501 " ClassSectionId="0" SubjectId="0" TopicId="0" TestId=" ${HEAT}"/></PreviewTests></XmlData>`,
    )
    await changeAtSchool('test', { testId: String(HEAT), text: 'What is normal for a human body?' })
    await visit(HEAT)
    expect(textOf('#questionText')).toBe('What is normal for a human body?')
    await setSchoolFaults([{ fault: 'offline' }])
    await visit(HEAT)
    expect(textOf('#questionText')).toBe('What is normal for a human body?')
  })

  test.each([
    [
      'has been corrected',
      () => changeAtSchool('test', { testId: String(FRACTIONS), text: 'What is left? <img src="MediaResources/chikki.png">' }),
    ],
    ['has lost its questions on the device', () => selectRecords(sql`delete from Questions`)],
  ])('replaces questions, answers and files of a test that %s', async (_, change) => {
    await visitListed(FRACTIONS)
    await page.getByRole('radio').first().click()
    const [folder = ''] = await listReplyFolders()
    await change()
    await visit(FRACTIONS)
    expect([textOf('.question-card h2'), await rowsOf('AssessmentTrack')]).toEqual(['Question 1 of 5', []])
    expect(page.getByRole('radio').elements()).toHaveLength(4)
    const newFolders = (await listReplyFolders()).filter(other => other !== folder)
    expect(newFolders).toHaveLength(1)
    expect((await rowsOf('QuestionChoices')).map(({ ChoiceText }) => ChoiceText).join()).not.toContain(folder)
  })

  test("leaves a review's questions and another test's answers out", async () => {
    await visitListed(HEAT)
    const [{ Id, QuestionID } = {}] = await rowsOf('QuestionChoices')
    const answer = { QuestionID: Number(QuestionID), ChoiceID: Number(Id), ScheduleUserID: 1, AttemptedDate: '2026-07-01', ViewType: '' }
    await fillTables({ Questions: [{ QId: 1, AssetID: HEAT, ViewType: 'Review' }], AssessmentTrack: [answer] })
    await visit(HEAT)
    expect([textOf('.question-card h2'), document.querySelector(':checked')]).toEqual(['Question 1 of 4', null])
  })

  test.each([
    ['no network', HEAT, [{ fault: 'offline' }], /^No network connection/],
    ['a refusal', 1, [], /^Server error/],
    ['a broken zip', HEAT, [{ fault: 'brokenZip', operation: 'PreviewTests.zip' }], /^Error: /],
  ])('%s ends with a message, the empty state and a way out', async (_, id, faults, message) => {
    await setSchoolFaults(faults)
    await visitListed(id)
    await expect.poll(toasts).toEqual([expect.stringMatching(message)])
    expect(headings()).toEqual(['Test Name:', 'The test could not be loaded'])
    expect(await rowsOf('Tests_metadata')).toMatchObject([{ Downloaded: 0 }])
    await tap('Exit')
    await expectOpened('LeaderboardQuiz')
  })

  test('says that a test has no questions', async () => {
    await visitListed(EMPTY)
    expect(headings()).toContain('No question to display.')
    await expect.element(button('Next')).toBeDisabled()
  })

  test('without the client theme, every visit fetches anew, starts empty and allows no skipping', async () => {
    setSettings({ isZORVThemeRequired: false })
    await visitListed(HEAT)
    await option('37 °C').click()
    expect(await rowsOf('AssessmentTrack')).toMatchObject([{ ViewType: 'Preview' }])
    await visit(HEAT)
    await tap('Next')
    await expect.poll(toasts).toEqual([NO_SKIPPING])
    expect([fetches(), textOf('#questionNo'), await rowsOf('AssessmentTrack')]).toEqual([2, '1', []])
  })

  test('finds its pictures on iOS', async () => {
    setSettings({ platform: 'ios' })
    await visit(FRACTIONS)
    expect(document.querySelector('#questionText img')?.getAttribute('src')).toMatch(
      /files\/storage\/Documents\/(?!.*Documents).*\/1\/chikki.png$/,
    )
  })
})

describe('answers', () => {
  test('are recorded with their marks at every change, and come back at the next visit', async () => {
    await visitListed(ALL_TYPES)
    await option('Veins').click()
    await option('Stomata').click()
    await tap('Next')
    for (const text of ['Water', 'Starch', 'Oxygen']) await option(text).click()
    await expect.poll(toasts).toEqual(['Maximum choice is reached'])
    await goToQuestion(4)
    await field('Blank 2').fill(' LIGHT')
    await tap('Exit')
    await expectOpened('LeaderboardQuiz')
    const rows = await rowsOf('AssessmentTrack')
    expect(rows.map(({ Marks }) => Marks)).toEqual(['1', '1', '-0.5', '1'])
    expect(rows[3]).toMatchObject({ ScheduleUserID: ALL_TYPES, ResponseText: btoa('// LIGHT'), ViewType: '' })

    await visit(ALL_TYPES)
    await expect.element(option('Stomata')).toBeChecked()
    await goToQuestion(4)
    await expect.element(field('Blank 2')).toHaveValue(' LIGHT')
    await field('Blank 2').clear()
    await tap('Previous')
    expect(await rowsOf('AssessmentTrack')).toHaveLength(3)
  })

  test('without skipping, a second quick tap does not pass the next question', async () => {
    await visit(HEAT)
    await option('37 °C').click()
    await button('Next').dblClick()
    await expect.poll(toasts).toEqual([NO_SKIPPING])
    expect(textOf('#questionNo')).toBe('2')
    await tap('Previous')
    await expect.element(option('37 °C')).toBeChecked()
  })

  test('the hidden finishing button waits for all answers where the test asks for them', async () => {
    await visitListed(9900702, { AnsAllQuests: '1' })
    expect(document.querySelector('#Submitbutton:disabled')).not.toBe(null)
    await option('True').click()
    setKeys({ typeOfTestPreview: 'inclass' })
    document.getElementById('Submitbutton')?.click()
    await expectOpened('TeachingConectResoursceSharing')
  })
})

describe('hints and feedback', () => {
  const hints = () => textsOf('.hintContent')

  test('offers three hints at most, and starts anew at each question', async () => {
    await visitListed(ALL_TYPES, { AllowHints: '1' })
    await tap('HINTS')
    expect(hints()).toEqual(['The leaf takes in air through them.'])
    await tap('VIEW ANOTHER HINT')
    await tap('VIEW ANOTHER HINT')
    expect(hints().slice(1)).toEqual(['Each lies between two guard cells.', 'Their name comes from the Greek word for "mouth".'])
    await expect.element(button('VIEW ANOTHER HINT')).toBeDisabled()
    await tap('Next')
    await tap('HINTS')
    await tap('VIEW ANOTHER HINT')
    expect(hints()).toEqual(['One comes from the soil, one from the air.', ''])
  })

  test("a formula's namespace does not split a hint", async () => {
    await visitListed(FRACTIONS, { AllowHints: '1' })
    await tap('HINTS')
    await tap('VIEW ANOTHER HINT')
    expect(hints()[1]).toBe('One piece is 18 of the chikki.')
  })

  test.each([
    ['does not allow them', { AllowHints: '0' }],
    ['has a row without a view type', { AllowHints: '1', ViewType: null }],
  ])('offers no hints if the test %s', async (_, settings) => {
    await visitListed(HEAT, settings)
    expect(button('HINTS').query()).toBe(null)
  })

  test.each([
    ['LeaderboardQuiz', true],
    ['AssessmentsTests', false],
  ])('coming from %s, feedback shows: %s', async (previousPageName, isShown) => {
    // As after a visit to the profile.
    setKeys({ previousPageName, redirectTo: 'Profile' })
    await visitListed(HEAT)
    await goToQuestion(4)
    expect(headings().includes('Feedback :')).toBe(isShown)
  })
})

test('odd content is shown as written and scored, and its scripts do not run', async () => {
  await visitListed(HOSTILE, { AllowHints: '1' })
  await tap('HINTS')
  expect(document.querySelector('#mainpage :is(script, [onerror])')).toBe(null)
  await tap('Next')
  expect(textOf('#questionText')).toBe("Which is the second derivative, f''(x), in Lagrange's notation?")
  await expect.element(option("f''(x)").last()).toHaveAttribute('type', 'radio')
  await tap('Next')
  await expect.element(button('Click to Listen')).toBeVisible()
  await expect.element(button('Click to Play')).toBeVisible()
  await tap('Next')
  await field('Blank 1').fill('$5')
  expect(await rowsOf('AssessmentTrack')).toMatchObject([{ Marks: '2' }])
})
