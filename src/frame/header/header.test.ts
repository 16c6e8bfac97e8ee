/*
 * Draws the header in a real browser and checks what the teacher can see and press in the bar and
 * its slide menu. Rows go into the device's tables, refreshHeader carries them through the store
 * into the bar, and the menu is then opened by its button. Opening and leaving the app are mocked,
 * so that a test can press such entries and only the calls are checked.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { store } from '../../base/store/store'
import { services } from '../../device/services'
import { emptyDevice, fillTables } from '../../testing/device'
import { waitFor } from '../../testing/waits'
import { refreshHeader, showHeader } from './header'

const UserID = '501'

beforeEach(async () => {
  vi.restoreAllMocks()
  vi.spyOn(services.App, 'open').mockResolvedValue()
  vi.spyOn(services.App, 'exit').mockResolvedValue()
  // Some tests end with the menu open, and it must not carry over into the next one.
  document.querySelector('dialog')?.close()
  await emptyDevice()
  store.set('UserID', UserID)
})

const menu = () => page.getByRole('dialog', { name: 'Menu' })
const menuButton = (name: string) => menu().getByRole('button', { name })
const labels = () =>
  menu()
    .getByRole('button')
    .elements()
    .map(({ textContent }) => textContent.trim())
const openMenu = () => page.getByRole('button', { name: 'Menu' }).click()

// Undefined stands for a teacher without a row of counts, which reads as 0. A count of 5 is stored
// as "05" and shown so, while 10 is above 9 and becomes "9+".
test.each([
  [undefined, ''],
  [-1, ''],
  [0, ''],
  [5, '05'],
  [9, '09'],
  [10, '9+'],
])('of %s unread notifications, bell and menu tell "%s"', async (NotificationUnReadCount, badge) => {
  // The row in UserDetails is needed even here: without it, refreshHeader returns before it stores
  // any count.
  await fillTables({
    UserDetails: [{ UserID }],
    NotificationCount: NotificationUnReadCount === undefined ? [] : [{ UserId: UserID, NotificationUnReadCount }],
  })
  showHeader({})
  await refreshHeader()
  await expect
    .element(page.getByRole('button', { name: /^Notifications/ }))
    .toHaveAccessibleName(badge ? `Notifications, ${badge} unread` : 'Notifications')
  await openMenu()
  await expect.element(menuButton('Notifications')).toHaveTextContent(`Notifications${badge}`)
})

test('the menu leads through the app', async () => {
  showHeader({ sync() {} })
  await openMenu()
  expect(labels()).toEqual([
    'Home',
    'Notifications',
    'Sync',
    'Learning Tools',
    'Assessments',
    'Online Classroom',
    'Leaderboard Quiz',
    'Reports',
    'Settings',
    'Exit',
  ])
  await menuButton('Learning Tools').click()
  await expect.element(menu()).not.toBeInTheDocument()
  await waitFor(() => expect(services.App.open).toHaveBeenCalledWith(['LearningTools']))
})

test('before the first class, only what needs none is offered', async () => {
  const sync = vi.fn()
  showHeader({ sync, isReduced: true })
  await openMenu()
  expect(labels()).toEqual(['Home', 'Sync', 'Exit'])
  await expect.element(menuButton('Home')).toBeDisabled()
  await menuButton('Sync').click()
  expect(sync).toHaveBeenCalledOnce()
  await expect.element(page.getByRole('button', { name: 'My profile' })).toBeDisabled()
})

// The dialog answers with the position of the pressed button, counted from 1, so 1 is "Cancel" and
// 2 is "OK".
test.each([
  ['Cancel', 1, 0],
  ['OK', 2, 1],
])('%s answers whether the app closes', async (_, answer, times) => {
  const confirm = vi.spyOn(services.Dialogs, 'confirm').mockResolvedValue(answer)
  showHeader({})
  await openMenu()
  await menuButton('Exit').click()
  expect(confirm).toHaveBeenCalledWith(['Do you want to Exit?', 'Confirm', ['Cancel', 'OK']])
  await waitFor(() => expect(services.App.exit).toHaveBeenCalledTimes(times))
})

test('the menu greets the teacher and tells the last synchronisation', async () => {
  // Months count from 0, so 11 is December.
  const LastSyncTime = String(new Date(2025, 11, 6, 17, 5, 9).getTime())
  // The apostrophe and the angle brackets show that the name passes through SQL and HTML as plain
  // text.
  await fillTables({ UserDetails: [{ UserID, firstName: "D'Arcy <आरव>" }], UserActivity: [{ UserID: 501, LastSyncTime }] })
  showHeader({})
  await refreshHeader()
  await openMenu()
  await expect.element(menu()).toHaveTextContent(/Hello D'Arcy <आरव>.*Last Sync Time06 Dec 2025 05:05:09 PM/)
})

test('the pictures of one page show on the next one at once', async () => {
  // From here, the files of the device are those in src/testing/files.
  const base = document.createElement('base')
  base.href = '/src/testing/'
  document.head.append(base)
  // The text "null" counts as no logo, so the photo is the only picture expected below.
  await fillTables({ UserDetails: [{ UserID, UserImagePath: 'picture.png', OrgLogoPath: 'null' }] })
  showHeader({})
  // Resolves only after the thumbnail is in the store, which the second header depends on.
  await refreshHeader()

  document.body.replaceChildren()
  // Without the base, the file's relative address no longer leads to the test files, so the
  // picture has to come from the store.
  base.remove()
  showHeader({})
  expect([...document.images].map(({ src }) => src.slice(0, 11))).toEqual(['data:image/'])
})
