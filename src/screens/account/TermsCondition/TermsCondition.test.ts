/*
 * Runs the terms page in a browser, from opening it to the page that follows acceptance or
 * refusal. The cases differ mainly in the address of the terms: a web page, one that fails to
 * load, a PDF and addresses that the page refuses. `isAccepted` reads both places where acceptance
 * is recorded, the store and the `UserDetails` table, so that the tests notice if only one of them
 * changes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { fillTables, setSchoolFaults, toasts } from '../../../testing/device'
import { expectOpened, open, resetDevice, setKeys } from '../../../testing/screen'

// The table row and the keys describe the same teacher, 503, who has accepted nothing yet. A
// password change is also due and not done, which is the state in which `isERPLogin` decides the
// next page in the first test.
beforeEach(async () => {
  await resetDevice()
  await fillTables({ UserDetails: [{ UserID: '503', IsTermsAndConditionsAccepted: 0 }] })
  const keys = { UserID: 503, isFirstTimePasswordChangeRequired: 1, isFirstTimePasswordUpdated: 0, isTermsAndConditionsAccepted: 0 }
  setKeys(keys)
})

const visit = (termsAndConditionsText = 'https://demo.school/terms.html') => open('TermsCondition', { keys: { termsAndConditionsText } })

const box = page.getByRole('checkbox')
const accept = page.getByRole('button', { name: 'Accept' })

/**
 * Gives the store's value followed by one object per table row, such as `['0', { accepted: 0 }]`.
 * The store returns text even for a value set as a number, hence '0' beside 0.
 */
const isAccepted = async () => [
  store.get('isTermsAndConditionsAccepted'),
  ...(await selectRecords(sql`select IsTermsAndConditionsAccepted as accepted from UserDetails`)),
]

test.each([
  ['0', 'PasswordChange'],
  ['1', 'DownloadPreloadedContents'],
] as const)('accepts at the second try; with isERPLogin "%s", %s comes next', async (isERPLogin, next) => {
  store.set('isERPLogin', isERPLogin)
  await visit()
  // The first click ticks the box and the second clears it, so Accept has to be disabled again.
  // The third click ticks it for good.
  await box.click()
  await box.click()
  await expect.element(accept).toBeDisabled()
  await box.click()
  // The school refuses the acceptance. Store and table must keep their old values, because the
  // page writes them only after the school has confirmed.
  await setSchoolFaults([{ fault: 'serverError', operation: 'termsAndConditionsAcceptances' }])
  await accept.click()
  await expect.poll(toasts).toEqual(['Terms and Conditions acceptance failed'])
  expect(await isAccepted()).toEqual(['0', { accepted: 0 }])

  // The box is still ticked after the failure, so Accept can be clicked again straight away.
  await setSchoolFaults([])
  await accept.click()
  await expectOpened(next)
  expect(await isAccepted()).toEqual(['1', { accepted: 1 }])
})

test('terms that fail to load cannot be accepted, and can be loaded again', async () => {
  await visit('https://demo.school/gone.html')
  await expect.element(page.getByText('The terms could not be loaded')).toBeVisible()
  await expect.element(box).toBeDisabled()
  // The page reads the address from the store at each attempt, so a new address takes effect with
  // "Try again".
  store.set('termsAndConditionsText', 'https://demo.school/terms.html')
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByTitle('Terms and Conditions')).toBeVisible()
  await expect.element(box).toBeEnabled()
})

test('terms that are a PDF are accepted only once they have been open in the viewer', async () => {
  // Kept from before the spy is set, so that requests other than the one for the terms still get
  // their real reply.
  const realFetch = window.fetch
  const pdf = () => new Response('%PDF-1.4', { headers: { 'Content-Type': 'application/pdf' } })
  vi.spyOn(window, 'fetch').mockImplementation(async (address, init) =>
    String(address).endsWith('/terms') ? pdf() : realFetch(address, init),
  )
  // The path does not end in ".pdf", so only the `Content-Type` of the reply tells the page that
  // this is a PDF.
  await visit('https://demo.school/terms')
  expect(document.querySelector('iframe')).toBeNull()
  await expect.element(box).toBeDisabled()
  await page.getByRole('button', { name: 'Open the Terms' }).click()
  const viewer = page.getByRole('dialog')
  await expect.element(viewer).toHaveTextContent('Terms and Conditions')
  await viewer.getByRole('button', { name: 'Back' }).click()
  await expect.element(box).toBeEnabled()
})

// Addresses that do not start with "https:" are turned down before anything is fetched. The box
// then stays disabled, and declining is the way out.
test.each(['http://demo.school/terms.html', 'javascript:alert(1)', 'terms.html', ''])(
  'terms from "%s" are neither shown nor accepted, only declined',
  async address => {
    await visit(address)
    expect(document.querySelector('iframe')).toBeNull()
    await expect.element(box).toBeDisabled()
    await page.getByRole('button', { name: 'Decline' }).click()
    await expectOpened('Login')
    expect(await isAccepted()).toEqual(['0', { accepted: 0 }])
  },
)
