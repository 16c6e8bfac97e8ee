/*
 * Runs the file chooser with a stubbed system dialog and a stubbed user activation, then reads the
 * copies back from storage.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { chooseFile } from '../../plugin/fileChooser'
import { readStoredFile } from './storedFiles'

afterEach(() => vi.restoreAllMocks())

/** Stubs the system's file dialog: the teacher picks this file, or cancels. */
const dialogWith = (file?: File) =>
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    // A FileList cannot be constructed directly, so a DataTransfer supplies it. Without a file it
    // stays empty.
    const chosen = new DataTransfer()
    if (file) chosen.items.add(file)
    this.files = chosen.files
    this.dispatchEvent(new Event(file ? 'change' : 'cancel'))
  })

const touchedBefore = (isActive: boolean) => vi.spyOn(UserActivation.prototype, 'isActive', 'get').mockReturnValue(isActive)

test('a chosen file is copied to the device, whatever its name', async () => {
  touchedBefore(true)
  dialogWith(new File(['Meera;42'], 'marks, term 1,5.csv'))
  const chosen = await chooseFile()
  // Five letters, a semicolon and two digits make 8 bytes.
  expect(chosen?.size).toBe(8)
  expect(await (await readStoredFile(chosen?.path ?? '')).text()).toBe('Meera;42')
})

test('a second file of the same name leaves the first as it is', async () => {
  touchedBefore(true)
  // Phones give every new photo this name.
  dialogWith(new File(['one'], 'image.jpg'))
  const first = await chooseFile()
  dialogWith(new File(['other'], 'image.jpg'))
  await chooseFile()
  // Each copy has a folder of its own, so the second image.jpg does not replace the first.
  expect(await (await readStoredFile(first?.path ?? '')).text()).toBe('one')
})

test('nothing is chosen if the teacher cancels, in the dialog or before it', async () => {
  touchedBefore(true)
  const dialog = dialogWith()
  expect(await chooseFile()).toBeUndefined()
  // Now the app has to ask for a touch first, and Back declines it. The input is not clicked
  // again, which is why the dialog was opened just once.
  touchedBefore(false)
  const chosen = chooseFile()
  await page.getByRole('button', { name: 'Back' }).click()
  expect(await chosen).toBeUndefined()
  expect(dialog).toHaveBeenCalledOnce()
})
