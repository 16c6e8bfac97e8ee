/*
 * Tests the settings pages and the network error page in a browser, on a device whose services are
 * replaced by mocks. Each test puts keys or table rows in place, opens a page, taps its buttons by
 * their accessible names and then looks at the calls that reached the services. What the native
 * side would report is played by calling the handlers on `window`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { fillTables, goOffline, toasts } from '../../testing/device'
import { open, resetDevice } from '../../testing/screen'
import { checkedIfContentDisclaimersExist } from './ContentDisclaimer/missingDisclaimers'

beforeEach(resetDevice)

const tap = (name: string) => page.getByRole('button', { name }).click()
/**
 * Polls, because a tap starts asynchronous work; only the latest opening counts, so a test can
 * check several in turn.
 */
const opened = (name: string) => expect.poll(() => services.App.open).toHaveBeenLastCalledWith([name])

test.each([
  ['LessonandLearning', 'LessonandLearning'],
  ['', 'DashboardNew'],
] as const)('the settings lead back to where the teacher was: "%s"', async (currentPage, target) => {
  store.set('currentPage', currentPage)
  await open('Version')
  await tap('Close')
  await opened(target)
  // Opening the page has reset the navigation state, which leaves "Login" in both keys. Closing
  // must therefore rely on `currentPage` instead.
  expect(localStorage).toMatchObject({ redirectTo: 'Login', BackPage: 'Login' })
})

test('help needs a network', async () => {
  await open('Version')
  await tap('Help')
  await expect.poll(() => services.WebPages.open).toHaveBeenCalledWith([{ address: expect.stringMatching(/Default\.htm$/) }])
  goOffline()
  await tap('Help')
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // Still the one call from before the network went: the second tap led to the toast and no
  // further.
  expect(services.WebPages.open).toHaveBeenCalledOnce()
})

test('the contact is the one that the school has sent last, and mails reach the support of the app', async () => {
  await open('Contact', { settings: { supportEmail: 'app@school.example' } })
  await expect.element(page.getByRole('link', { name: 'app@school.example' })).toBeVisible()

  // Holds a line break in escaped form and an image in plain form. The first must become a real BR
  // element, the second must vanish, so the text reads "Gate 2Mysuru" with BR as the only child.
  const Address = 'Gate 2&lt;br&gt;<img src=x onerror=alert()>Mysuru'
  // The second row must have no effect, since the query takes the row with the lowest rowid.
  await fillTables({ ContactsDetails: [{ Address, Email: 'office@school.example', PhoneNumber: '100' }, { Address: 'Another' }] })
  // Plays the end of a synchronisation, at which the open page reads the table again.
  window.syncCompleted?.()
  const mail = page.getByRole('link', { name: 'office@school.example' })
  await expect.element(mail).toHaveAttribute('href', 'mailto:app@school.example')
  const lines = document.querySelector('address div')
  expect(lines?.textContent).toBe('Gate 2Mysuru')
  expect([...(lines?.children ?? [])].map(({ tagName }) => tagName)).toEqual(['BR'])
})

test('a school without support contacts offers only those that it has sent', async () => {
  const contact = page.getByRole('button', { name: 'Contact us' })
  await open('Version')
  await expect.element(contact).not.toBeInTheDocument()
  // The menu has no handler for a completed synchronisation, so it is opened anew to pick up the
  // row.
  await open('Version', { tables: { ContactsDetails: [{ PhoneNumber: '100 200' }] } })
  await expect.element(contact).toBeVisible()

  await open('Contact')
  expect(document.querySelector('address')?.textContent?.trim()).toBe('24X7 Toll Free Support: 100 200')
  await expect.element(page.getByRole('link', { name: '100 200' })).toHaveAttribute('href', 'tel:100200')
})

test('missing disclaimers can be synchronised, and stored ones are only shown', async () => {
  const synchronise = vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  const show = vi.fn()
  // Nothing is stored here, so this call synchronises and leaves `show` alone; the next one does
  // the reverse. Together they account for exactly one call of each.
  await checkedIfContentDisclaimersExist(false, show)
  await checkedIfContentDisclaimersExist(true, show)
  expect(synchronise).toHaveBeenCalledExactlyOnceWith([['DISCLAIMER']])
  expect(show).toHaveBeenCalledOnce()
})

test('every disclaimer shows, also two for the same subject', async () => {
  const about = (Description: string) => ({ ClassName: 'VII', SubjectName: 'Science', Description })
  // Both rows have the same class and subject, so a list that merged them by heading would lose
  // one.
  await fillTables({ ContentDesclaimer: [about('Maps by <b>Atlas House</b>'), about('Photos by Lens')] })
  await open('ContentDisclaimer')
  const items = page.getByRole('listitem').elements()
  // The template's line breaks and indentation end up in the text, so runs of white space are
  // reduced to one space before comparing.
  expect(items.map(item => item.textContent?.replace(/\s+/g, ' ').trim())).toEqual([
    'Science VII Maps by Atlas House',
    'Science VII Photos by Lens',
  ])
  await tap('Close')
  await expect.poll(() => services.App.back).toHaveBeenCalledOnce()
})

// Each row gives the stored page, then the target with a network and the target without one. Only
// "notification" differs between the two, as that page cannot be reached offline; "Login" and an
// empty key both end at the dashboard.
test.each([
  ['notification', 'notification', 'DashboardNew'],
  ['LearningTools', 'LearningTools', 'LearningTools'],
  ['Login', 'DashboardNew', 'DashboardNew'],
  ['', 'DashboardNew', 'DashboardNew'],
] as const)('without a network, "Back" leads to what can be shown: from "%s"', async (redirectTo, online, offline) => {
  store.set('redirectTo', redirectTo)
  await open('NetworkError')
  await tap('Back')
  await opened(online)
  goOffline()
  await tap('Back')
  await opened(offline)
})

test.each([
  ['survey', 'survey'],
  ['', 'reportPage'],
  ['something else', 'reportPage'],
])('with the network back, "Refresh" opens the page that was asked for: "%s"', async (FromPage, module) => {
  // "survey" is among the pages that may be retried and stays in the key; other values are
  // replaced by "reportPage" before the page opens.
  store.set('FromPage', FromPage)
  await open('NetworkError')
  goOffline()
  await tap('Refresh')
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // Brings the network back while the same page stays open, so the second tap repeats the first
  // under new conditions.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true)
  await tap('Refresh')
  await opened('intermediate_page')
  expect(store.get('FromPage')).toBe(module)
})
