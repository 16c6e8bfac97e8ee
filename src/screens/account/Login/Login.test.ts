/*
 * Drives the sign-in page in a real browser, from typing and clicking to the toasts, focus and
 * opened pages that follow. Before each test the device is reset and the page opened, in that
 * order, so that no test inherits settings or entries from another. What happens after a click is
 * asynchronous, so results are polled, while direct checks such as the calls of a spy come after a
 * polled one has settled. The tests with contacts and testimonials open the page a second time,
 * with settings of their own.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { Settings } from '../../../base/settings/settings'
import { store } from '../../../base/store/store'
import { services } from '../../../device/services'
import { setSchoolFaults, toasts } from '../../../testing/device'
import { expectOpened, open, openedPages, pageReady, resetDevice } from '../../../testing/screen'
import '../../../ui/theme/base.css'

/**
 * Locators look for their element anew at each use, so these constants outlive the page being
 * opened again.
 */
const loginName = page.getByLabelText('User name')
/**
 * Without exact, the text would match as part of a longer label and regardless of case, as in
 * "Show password".
 */
const password = page.getByLabelText('Password', { exact: true })
const signIn = page.getByRole('button', { name: 'Sign In' })

beforeEach(async () => {
  await resetDevice()
  await open('Login')
})

async function enter(name: string, secret: string): Promise<void> {
  await loginName.fill(name)
  await password.fill(secret)
}

// Blanks alone count as missing. With "   " and "teacher" the name is asked for; with "teacher"
// and "   " the name passes and the password is asked for. The two empty fields of the first row
// give one message, as the check stops at the name.
test.each([
  ['', '', 'Enter Login Name', loginName],
  ['   ', 'teacher', 'Enter Login Name', loginName],
  ['teacher', '   ', 'Enter Password', password],
])('asks for what is missing: "%s", "%s"', async (name, secret, message, missing) => {
  // The spy must be in place before the click, or a request sent by it would go unrecorded.
  const send = vi.spyOn(services.WS1, 'WS1')
  await enter(name, secret)
  await signIn.click()
  await expect.poll(toasts).toEqual([message])
  await expect.element(missing).toHaveFocus()
  expect(send).not.toHaveBeenCalled()
})

test.each([
  ['the login name', loginName],
  ['the password', password],
])('Enter in %s signs in, with the login name trimmed', async (_, field) => {
  // The blanks around the name have to go before the request, as the account is "colleague".
  await enter(' colleague ', 'colleague')
  await field.click()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('Signing In, Please wait !!')).toBeVisible()
  await expectOpened('DownloadPreloadedContents')
})

// The third row shows that the password is sent as typed: "teacher " with its blank is refused
// although "teacher" is right. Focus goes to the name for an unknown name, else to the password.
test.each([
  ['an unknown name', 'nobody', 'teacher', loginName],
  ['a wrong password', 'teacher', 'wrong', password],
  ['a blank after the password', 'teacher', 'teacher ', password],
])('after %s the teacher can correct it at once', async (_, name, secret, toCorrect) => {
  await enter(name, secret)
  await signIn.click()
  await expect.poll(toasts).toEqual(['Sign In credentials failed'])
  await expect.element(toCorrect).toHaveFocus()
  // The name stays in all three cases, even where it is the one to correct; the password is
  // emptied in all three.
  await expect.element(loginName).toHaveValue(name)
  await expect.element(password).toHaveValue('')
})

test('a lost connection leaves everything as typed, for another try', async () => {
  // The fault strikes one request, so the second click gets through without anything being typed
  // again. That proves both fields kept their text.
  await setSchoolFaults([{ fault: 'offline', operation: 'users', once: true }])
  await enter('colleague', 'colleague')
  await signIn.click()
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  await pageReady()
  await signIn.click()
  await expectOpened('DownloadPreloadedContents')
})

test('the password can be read while it is typed', async () => {
  await password.fill('teacher')
  await page.getByRole('button', { name: 'Show password' }).click()
  // The field is found by its label, so the same locator still works when its type has changed to
  // text.
  await expect.element(password).toHaveAttribute('type', 'text')
  await page.getByRole('button', { name: 'Hide password' }).click()
  await expect.element(password).toHaveAttribute('type', 'password')
  await expect.element(password).toHaveValue('teacher')
})

test('a forgotten password is a matter of the platform', async () => {
  const forgotPassword = page.getByRole('button', { name: 'Forgot Password?' })
  // Only the next read of onLine gives false; later reads give the browser's real answer, so the
  // second click finds a network.
  vi.spyOn(Navigator.prototype, 'onLine', 'get').mockReturnValueOnce(false)
  await forgotPassword.click()
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // The store gives back strings: the value set as true is read as "true" below.
  expect(store.get('isForgotPasswordClicked')).toBe('false')
  expect(openedPages()).toEqual([])

  await forgotPassword.click()
  await expectOpened('PasswordChange')
  expect([store.get('isForgotPasswordClicked'), store.get('BackPage')]).toEqual(['true', 'Login'])
})

test('the menu leads to the sections', async () => {
  // Exact again, since the dialog's "Close menu" contains the same word.
  const menu = page.getByRole('button', { name: 'Menu', exact: true })
  await menu.click()
  await page.getByRole('button', { name: "FAQ's" }).click()
  await expect.element(page.getByRole('heading', { name: 'Frequently Asked Questions' })).toBeInViewport()
  // Opened again and left with Escape, the menu chooses nothing, so the page must still be at the
  // questions.
  await menu.click()
  await userEvent.keyboard('{Escape}')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(page.getByRole('heading', { name: 'Frequently Asked Questions' })).toBeInViewport()
})

/**
 * Three cards are enough to have a first, a middle and a last one. The portrait is a key of the
 * pictures known to the reviews.
 */
const testimonials = [
  ['Kavita Ma’am', 'I mark on the bus home.'],
  ['Gurpreet Sir', 'The video starts when I do.'],
  ['Ayesha Ma’am', 'I know who needs me.'],
].map(([name = '', headline = '']) => ({ name, headline, role: 'Science', text: 'Every day.', stars: 4, portrait: 'man' }))

// An e-mail address or a support line alone is enough for the contact section.
test.each<[Partial<Settings>, string[]]>([
  [{}, []],
  [{ testimonials }, ['reviews']],
  [{ supportEmail: 'help@school.example' }, ['contact']],
  [{ supportLines: [{ region: 'South', phone: '100', hours: '8 am to 6 pm' }] }, ['contact']],
])('of contacts and testimonials, the page and its menu have what the school has set: %o', async (settings, sections) => {
  await open('Login', { settings })
  const ids = (selector: string, name: string) => Array.from(document.querySelectorAll(selector), part => part.getAttribute(name))
  const always = ['home', 'features', 'users', 'questions']
  // Taking out the four constant sections leaves those that depend on settings, in page order.
  expect(ids('#mainpage section', 'id').filter(id => !always.includes(String(id)))).toEqual(sections)
  // Comparing whole lists checks the order of the menu entries too, not just their presence.
  expect(ids('.menu .entry', 'value')).toEqual(ids('#mainpage section', 'id'))
})

test('one testimonial after the other, by dots on a phone and by arrows on a tablet', async () => {
  await open('Login', { settings: { testimonials } })
  const last = page.getByRole('heading', { name: 'I know who needs me.' })
  await page.getByRole('button', { name: 'Ayesha Ma’am' }).click()
  await expect.element(last).toBeInViewport({ ratio: 0.9 })
  await expect.element(page.getByRole('button', { name: 'Ayesha Ma’am' })).toHaveAttribute('aria-current', 'true')

  // The wider viewport brings out the arrows. From the last card, Previous moves it out of view,
  // and Next brings it back and is then disabled, as the end is reached.
  await page.viewport(900, 1200)
  await page.getByRole('button', { name: 'Previous' }).click()
  await expect.element(last).not.toBeInViewport()
  await page.getByRole('button', { name: 'Next' }).click()
  await expect.element(last).toBeInViewport({ ratio: 0.9 })
  await expect.element(page.getByRole('button', { name: 'Next' })).toBeDisabled()
})
