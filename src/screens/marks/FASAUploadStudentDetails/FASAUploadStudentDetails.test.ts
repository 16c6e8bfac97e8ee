/*
 * Follows answer sheets from the file chooser to the school on the page for a section's students.
 * The native chooser and viewer are replaced by spies, while failures come from faults set at the
 * testing school. Before each test the device is reset, the Science unit test chosen and the page
 * opened. The last test calls the pending-file actions directly, since the page offers no such
 * buttons without a file.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { storeFile } from '../../../device/files/fileJobs'
import { extractedFolder } from '../../../device/files/storagePaths'
import { services } from '../../../device/services'
import { setSchoolFaults, toasts } from '../../../testing/device'
import { pick } from '../../../testing/listPages'
import { chooseUnitTest, studentRows } from '../../../testing/paperAssessment'
import { alerts, answerLeaveQuestion, button, open, pageReady, resetDevice, spies, tap } from '../../../testing/screen'
import { previewSelectedFile, submitOnClick } from './pendingFileActions'

const chooser = vi.spyOn(services.Test2, 'nativeAction')
const viewer = vi.spyOn(services.openHtmlIFile, 'openHtmlIFile')
/**
 * Equals 5 * 1024 * 1024, the largest size that the page accepts, and is the default in choose.
 */
const LIMIT = 5_242_880
const uploadFor = (name: string) => tap(`Upload an answer sheet for ${name}`)

beforeEach(async () => {
  await resetDevice()
  await chooseUnitTest('Science')
  await open('FASAUploadStudentDetails')
})

/**
 * Stores a tiny file and lets the chooser report any size for it, so the limit is tested without
 * large files. The chooser's reply is the path, a comma and the size.
 */
async function choose(name: string, size = LIMIT) {
  const path = `${extractedFolder()}/Chosen/${name}`
  await storeFile(path, new Blob(['sheet']))
  chooser.mockResolvedValue(`${path},${size}`)
  await uploadFor("Rohan D'Souza")
}

// The name without a dot shows that the ending needs one, and the last case is a single byte over
// the limit.
test.each([
  ['scan.tiff', 1, 'File type not supported'],
  ['pdf', 1, 'File type not supported'],
  ['scan.pdf', LIMIT + 1, 'Total file size is greater than 5 MB'],
])('refuses %s of %i bytes', async (name, size, message) => {
  await choose(name, size)
  await expect.poll(alerts).toEqual([message])
  await expect.element(button('Upload and Submit')).not.toBeInTheDocument()
})

test('a total of full marks is not above the maximum', () => {
  expect(studentRows()[0]).toBe('Ananya Iyer VII-A 19 / 24.5')
})

test('a file stays with its student through every failure, and opens once it is stored', async () => {
  expect(studentRows().at(-1)).toBe('Vikram Shetty VII-A NA')
  // The name has a comma, like the one before the size in the chooser's reply, characters that are
  // special in an address, and an ending in capitals.
  await choose('scan #1, 100%.PDF')
  await expect.element(button('Upload and Submit')).toBeVisible()
  // A second choice is refused while a file is pending; this gives the first of the two alerts
  // below.
  await uploadFor('Ananya Iyer')
  await setSchoolFaults([{ fault: 'serverError', operation: 'ZORVFileUpload' }])
  await tap('Upload and Submit')
  await expect.poll(alerts).toEqual(['Only One(1) file should be uploaded!', 'File Upload Failed, please try again'])
  // Now the upload itself works but recording it for the student is refused, which is the other
  // way to fail.
  await setSchoolFaults([{ fault: 'marksRefused', scheduleUserId: '851402' }])
  await tap('Upload and Submit')
  await expect.poll(alerts).toContain('File upload failed!')
  await setSchoolFaults([])
  await tap('Upload and Submit')
  await expect.poll(toasts).toEqual(['File uploaded and submitted successfully.'])
  await tap("Open the answer sheet of Rohan D'Souza")
  // The # became %23, and the % became %25 because no two hex digits follow it; the space and
  // comma stay as they are.
  await expect.poll(() => spies.openWindow.mock.lastCall?.[0][0].address).toMatch(/ZQ_RootRepository\/Uploads.*scan %231, 100%25\.PDF$/)
})

test('a pending file can be previewed, and is removed only after a question', async () => {
  viewer.mockResolvedValue({ userID: '501', suID: '0', assetID: '0', TrackingHistory: [] })
  await choose('scan.pdf')
  await tap('Preview scan.pdf')
  await expect.poll(() => viewer.mock.lastCall?.[0][0]).toContain('Chosen/scan.pdf')
  await pageReady()
  // The first question is answered with 1, which keeps the file, so the button is still there for
  // the second tap.
  spies.confirm.mockResolvedValueOnce(1)
  await tap('Remove the file')
  await tap('Remove the file')
  await expect.element(button('Upload and Submit')).not.toBeInTheDocument()
  expect(spies.confirm).toHaveBeenCalledTimes(2)
  await expect.poll(alerts).toEqual(['File deleted successfully'])
})

test('a change of section asks about the pending file, which then blocks nothing', async () => {
  await choose('scan.png')
  await expect.element(button('Upload and Submit')).toBeVisible()
  await pick('Section', 'B')
  await answerLeaveQuestion('Discard')
  await expect.poll(studentRows).toHaveLength(60)
  await pageReady()
  // The discarded file must no longer count, or this choice in the new section would be refused as
  // a second file.
  await button(/^Upload an answer sheet/)
    .first()
    .click()
  await expect.element(button('Upload and Submit')).toBeVisible()
})

test('without a file nothing is previewed or uploaded', async () => {
  const upload = vi.fn()
  await previewSelectedFile({ path: '' })
  // Returns before asking for confirmation, so the upload function is not reached.
  await submitOnClick(undefined, upload)
  expect(alerts()).toEqual(['Invalid Url', expect.stringContaining("You haven't uploaded any response")])
  expect(upload).not.toHaveBeenCalled()
})
