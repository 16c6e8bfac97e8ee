/*
 * Browser tests open the assignment preview and the lab activity preview as a signed-in teacher,
 * with faults switched on at a simulated school server. A test opens a page by name, acts on it as
 * a user would, and checks what is drawn, toasted, stored or handed to the browser. The failure
 * tests load one preview successfully before a second load fails, so there is old content that
 * could wrongly stay behind.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sql } from '../../base/sql/sql'
import { selectRecords } from '../../database/access'
import { listReplyFolders } from '../../plugin/files'
import { goOffline, setSchoolFaults, toasts } from '../../testing/device'
import { serveDeviceFiles } from '../../testing/marks'
import { button, chooseTab, expectOpened, field, open, resetDevice, setKeys, spies, tap } from '../../testing/screen'
import { signInTeacher } from '../../testing/teacher'
import { textsOf } from '../../testing/testPage'

// The keys are set after the reset and the sign-in, so neither of these steps can overwrite them.
beforeEach(async () => {
  await resetDevice()
  serveDeviceFiles()
  await signInTeacher()
  setKeys({ UserID: 501, ClassSectionId: 17901, subjectId: 1702100, topicid: 170201, AssetNodeId: 0, AssetName: 'Starch' })
  setKeys({ AssetId: 170270001, AssetRefId: 170170001 })
})

test('a gallery enlarges the tapped picture, and a number column takes only digits and points', async () => {
  await open('PreviewLabActivity')
  expect(textsOf('#marksAllocated, #title')).toEqual(['20', 'Testing a leaf for s...'])
  await chooseTab('Materials')
  await tap('A closer look')
  await tap('Beaker')
  expect(textsOf('.pack-gallery figcaption')).toEqual(['Beaker'])
  // Only the end of the address is compared, so the test does not depend on where the device files
  // are served from.
  expect(document.querySelector('.preview img')?.getAttribute('src')).toMatch(/\/1\/Resources\/Beaker\.svg$/)

  await chooseTab('Observations')
  const cell = field('Dark patch (mm)').first()
  // Of the typed '1a/.5' the letter and the slash are dropped, which leaves '1.5'.
  await userEvent.type(cell, '1a/.5')
  await expect.element(cell).toHaveValue('1.5')
})

// An empty last value means that no toast may appear: a refused lab activity is reported only on
// the page itself. The other texts are matched as a part of the toast, because more may follow
// 'Error: '.
test.each([
  ['no network', [{ fault: 'offline' }], {}, 'Network is not available please try again later'],
  ['a broken zip', [{ fault: 'brokenZip' }], {}, 'Error: '],
  ['a refusal', [], { AssetId: 1 }, ''],
])("after %s nothing of the last lab activity's preview is left", async (_, faults, keys, toast) => {
  await open('PreviewLabActivity')
  await setSchoolFaults(faults)
  await open('PreviewLabActivity', { keys })
  await expect.element(page.getByText('The lab activity could not be loaded')).toBeVisible()
  expect(toasts()).toEqual(toast ? [expect.stringContaining(toast)] : [])
  expect(await selectRecords(sql`select Id from TemplateBasedActivity`)).toEqual([])
  // Polled, because the folders may still be on their way out when the message is already visible.
  await expect.poll(listReplyFolders).toEqual([])
})

test.each([
  ['no network', [{ fault: 'offline' }], {}, 'No network connection please try again later'],
  ['a refusal', [], { AssetRefId: 1 }, 'Server error, please try again later.'],
])('after %s the last assignment does not show under the new name', async (_, faults, keys, toast) => {
  await open('PreviewAssignment')
  // Seeing the task sheet proves that the first assignment was drawn, before the faults are set
  // for the second one.
  await expect.element(button('Task sheet.pdf')).toBeVisible()
  await setSchoolFaults(faults)
  await open('PreviewAssignment', { keys })
  await expect.element(page.getByText('The assignment could not be loaded')).toBeVisible()
  expect(toasts()).toEqual([toast])
})

test('a web reference needs a network', async () => {
  await open('PreviewAssignment')
  await tap('Dictionary')
  // The nested arrays read as one call with one argument, which is a list of one address object.
  await expect.poll(() => spies.openWindow.mock.calls).toEqual([[[{ address: expect.stringMatching(/^https:/), isUntrusted: true }]]])
  goOffline()
  await tap('Dictionary')
  await expect.poll(toasts).toEqual(['No network connection please try again later'])
  // The count is still one after the second tap, so the tap without a network opened nothing.
  expect(spies.openWindow).toHaveBeenCalledOnce()
})

test.each(['PreviewAssignment', 'PreviewLabActivity'] as const)('during a live class %s has no menu, and leads back to it', async name => {
  await open(name, { keys: { isInClassQuizOnProgress: 'YES', previousPageName: 'TeachingConectResoursceSharing' } })
  await expect.element(button('Menu')).not.toBeInTheDocument()
  await tap('Back')
  await expectOpened('TeachingConectResoursceSharing')
})
