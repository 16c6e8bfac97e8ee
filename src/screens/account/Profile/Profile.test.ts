/*
 * Runs the profile page in a browser against a simulated device and school. Most tests sign a
 * teacher in through visit, work the form by its labels, and then compare the messages, the
 * requests sent and the contents of the tables and the store. Device and school hold separate
 * records, which lets a test change one behind the other's back or make a single operation fail.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { fileAddress } from '../../../base/files/devicePath'
import { sql } from '../../../base/sql/sql'
import { store } from '../../../base/store/store'
import { selectRecords } from '../../../database/access'
import { services } from '../../../device/services'
import { decryptSenData, encryptSenData } from '../../../plugin/encryption'
import { refreshTeacherRecord } from '../../../plugin/synchronisation'
import { changeAtSchool, fillTables, goOffline, setSchoolFaults, toasts } from '../../../testing/device'
import {
  alerts,
  expectOpened,
  field,
  open,
  openedPages,
  requests,
  resetDevice,
  setKeys,
  setSettings,
  spies,
  tap,
} from '../../../testing/screen'
import { signInTeacher } from '../../../testing/teacher'
import { profileOf } from './Profile.data'

/**
 * The apostrophe in the last name passes through the SQL and XML of each save.
 */
const teacher = {
  UserID: '501',
  firstName: 'Meera',
  LastName: "D'Costa",
  MobileNo: '9800000501',
  EmailId: 'meera@demo.school',
  address: 'Mysuru',
  SecurityQuestion: 'In which town did you learn to ride a bicycle?',
}

beforeEach(async () => {
  await resetDevice()
  // Needed by the tests that open the page or fill the tables without visit, since the page looks
  // up its teacher by this id.
  store.set('UserID', 501)
})

/**
 * The default answer ends in a space, so a save that trimmed the stored answer would be noticed.
 */
async function visit(changes: { IsERPLogin?: number } = {}, answer = 'Agra '): Promise<void> {
  const [SecurityAnswer = ''] = await encryptSenData([answer])
  // Edit refreshes the device's record from the school, so the school must hold the same question
  // and answer as the device.
  await changeAtSchool('teacher', { email: teacher.EmailId, question: teacher.SecurityQuestion, answer })
  await signInTeacher('teacher', '501', { ...teacher, SecurityAnswer, ...changes })
  await open('Profile')
}

/**
 * Toasts come before alerts whatever the order in which they appeared.
 */
const messages = () => [...toasts(), ...alerts()]
/**
 * Compares the whole list collected since the start of the test, so an unexpected extra message
 * fails too.
 */
const reads = (...texts: string[]) => expect.poll(messages).toEqual(texts)
const updates = () => requests('UpdateUserDetail')

test.each([
  [{ 'First name': ' ', Email: 'meera' }, 'First name cannot be blank'],
  [{ 'First name': 'M33ra', 'Last name': 'D2' }, 'Numbers are not allowed in First name'],
  [{ 'Last name': 'D2', Email: 'meera' }, 'Numbers are not allowed in Last name'],
  [{ Email: 'meera@demo', 'Security answer': 'Goa' }, 'Entered Email is not in the correct format'],
  [{ Email: 'meera@demo.s' }, 'Entered Email is not in the correct format'],
  [{ Email: 'meera rao@demo.school' }, 'Entered Email is not in the correct format'],
  [{ Email: '', 'Security answer': 'Goa' }, 'Security answer should have at least 4 characters'],
  [{ 'First name': 'Me!ra' }, 'Special character other than -_and. are not allowed in First name'],
  [{ Phone: '+91 (98) 1-2x' }, 'Special characters/alphabets other than ()+.- are not allowed'],
  [{ Address: '4; Mysuru' }, 'Special characters other than #@,( / and ) are not allowed in address'],
])('corrects %o', async (entries, message) => {
  await visit()
  await tap('Edit')
  for (const [name, text] of Object.entries(entries)) await field(name).fill(text)
  spies.confirm.mockResolvedValue(1)
  await tap('Update')
  await reads(message)
  expect(updates()).toEqual([])
})

test('typing goes on where pasted characters were refused', async () => {
  await visit()
  await tap('Edit')
  await field('Address').fill('12 MG Road')
  const address = field('Address').element() as HTMLTextAreaElement
  // Inserts at position 2, giving "12;A* MG Road" with the caret behind the "*".
  address.setRangeText(';A*', 2, 2, 'end')
  // setRangeText fires no input event of its own, so the page would not notice the paste without
  // this one.
  address.dispatchEvent(new InputEvent('input', { bubbles: true }))
  await reads('Special characters other than #@,( / and ) are not allowed in address')
  // Once ";" and "*" are removed, the caret belongs behind "12A". Had it jumped to the end of the
  // text, the "B" would land after "Road".
  await userEvent.keyboard('B')
  expect(address.value).toBe('12AB MG Road')
})

test('another question needs an answer of its own', async () => {
  await visit()
  await tap('Edit')
  // The answer field stays empty. The stored answer counts only for the stored question, so the
  // check finds none.
  await field('Security question').selectOptions("What was your first teacher's name?")
  await tap('Update')
  await reads('Enter Security answer')
  expect(updates()).toEqual([])
})

test('only what was touched is sent, and the answer stays as it was without being shown', async () => {
  await visit()
  await tap('Edit')
  await expect.element(field('Security answer')).toHaveValue('')
  // Nothing was typed, so the page stops before it asks for confirmation. The empty answer passes
  // because the stored one stands in for it.
  await tap('Update')
  await reads('No changes made.')

  // The surrounding spaces are expected to be gone from the saved address.
  await field('Email').fill(' m.rao+7@mail.demo.school ')
  // Only the update fails; the refresh that precedes it still gets through.
  await setSchoolFaults([{ fault: 'offline', operation: 'UpdateUserDetails' }])
  await tap('Update')
  // The alert is the one from the first attempt; it comes second because toasts are listed first.
  await reads('No network connection please try again later', 'No changes made.')
  // Table and store are written only after the school has accepted, so both still hold the old
  // address.
  expect(await selectRecords(sql`select EmailId from UserDetails`)).toEqual([{ EmailId: teacher.EmailId }])
  expect(store.get('Email')).toBe(teacher.EmailId)

  await setSchoolFaults([])
  // The address is not typed again: the form must have kept it through the failure.
  await tap('Update')
  await expect.element(page.getByText('m.rao+7@mail.demo.school')).toBeVisible()
  const [row] = await selectRecords<{ EmailId: string; SecurityAnswer: string }>(sql`select EmailId, SecurityAnswer from UserDetails`)
  expect([row?.EmailId, store.get('Email')]).toEqual(['m.rao+7@mail.demo.school', 'm.rao+7@mail.demo.school'])
  expect(await decryptSenData([row?.SecurityAnswer ?? ''])).toEqual(['Agra '])
})

// The first case relies on the refresh when Edit opens the form, the second on the one just before
// sending. Only the address is touched, so phone and e-mail must come from the school.
test.each([
  ['before the form opened', { mobile: '98765 00000' }, {}],
  ['while the form was open', {}, { mobile: '98765 00000', email: 'new@demo.school' }],
])('saving the address keeps what was changed elsewhere %s', async (_, before, meanwhile) => {
  await visit()
  await changeAtSchool('teacher', before)
  await tap('Edit')
  await field('Address').fill('4, Mysuru')
  await changeAtSchool('teacher', meanwhile)
  await tap('Update')
  await reads('Profile updated successfully')
  // Fetches the record from the school again, so the row shows what the school holds and not
  // merely what the device stored.
  await refreshTeacherRecord()
  const [row] = await selectRecords(sql`select MobileNo as mobile, EmailId as email, address from UserDetails`)
  expect(row).toEqual({ email: teacher.EmailId, ...before, ...meanwhile, address: '4, Mysuru' })
})

test('a teacher who signed in through a partner app cannot edit the profile', async () => {
  await visit({ IsERPLogin: 1 })
  await expect.element(page.getByRole('button', { name: 'Edit' })).toBeDisabled()
  await expect.element(page.getByRole('button', { name: 'Change Password' })).toBeDisabled()
})

// Only the relative path gets the app directory put in front; the two absolute paths stay as they
// are on either platform.
test.each([
  ['android', '/storage/.QuilnRepository/new.png', '/storage/.QuilnRepository/new.png'],
  ['android', '.QuilnRepository/earlier.png', '/storage/Documents/.QuilnRepository/earlier.png'],
  ['ios', '/storage/.QuilnRepository/earlier.png', '/storage/.QuilnRepository/earlier.png'],
] as const)('after a change of the platform to %s finds the photo %s', async (platform, UserImagePath, path) => {
  setSettings({ platform })
  setKeys({ appDirectoryName: '/storage/Documents/' })
  await fillTables({ UserDetails: [{ ...teacher, UserImagePath }] })
  expect((await profileOf('501')).photo).toBe(fileAddress(path))
})

test("on iOS, Sync keeps a partner's teacher signed in, and synchronises", async () => {
  const sync = vi.spyOn(services.Downloader, 'Sync').mockResolvedValue()
  await open('Profile', { tables: { UserDetails: [{ ...teacher, IsERPLogin: 1 }] }, settings: { platform: 'ios' } })
  await tap('Menu')
  await tap('Sync')
  await expect.poll(() => sync).toHaveBeenCalledWith([['All']])
  expect(messages()).toEqual([])
  // No page was opened, so the teacher has not been sent away to sign in.
  expect(spies.openPage).not.toHaveBeenCalled()
})

test('the hidden Save control leaves for the dashboard after a question', async () => {
  await visit()
  const control = document.getElementById('saveAndExit')
  expect(control?.checkVisibility()).toBe(false)
  // A hidden element cannot be tapped like a visible one, but click() on the element still
  // triggers its handler.
  control?.click()
  await expectOpened('DashboardNew')
  expect(spies.confirm.mock.lastCall?.[0][0]).toBe('Are you sure you want to Exit?')
})

test('"Change password" needs a network, and tells the next page where to return', async () => {
  await visit()
  const network = goOffline()
  await tap(/Change password/i)
  await reads('No network connection please try again later')
  expect(openedPages()).toEqual([])
  // goOffline returned the mock that answers for the network, so this brings the connection back
  // for the second attempt.
  network.mockReturnValue(true)
  await tap(/Change password/i)
  await expectOpened('PasswordChange')
  // The page stores the boolean false, which reads back as the text 'false'.
  expect([store.get('BackPage'), store.get('isForgotPasswordClicked')]).toEqual(['Profile', 'false'])
})
