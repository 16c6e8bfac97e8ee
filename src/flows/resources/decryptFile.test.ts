/*
 * Checks which chapter folder decryptFile passes to the device's decryption service, which a spy
 * replaces.
 */
import { expect, test, vi } from 'vitest'
import { services } from '../../device/services'
import { resetDevice } from '../../testing/screen'
import { decryptFile } from './decryptFile'

// Only the first path yields a folder, with %20 turned into a space. The second lacks the Ebook
// type, and the third lies outside the content folder.
test.each([
  ['/s/BriselVelmonta/ClassVI/Science/Light%20Rays/N12/index.htm', 'Ebook', '/s/BriselVelmonta/ClassVI/Science/Light Rays'],
  ['/s/BriselVelmonta/ClassVI/Science/Light/N12/index.htm', '', ''],
  ['/s/Elsewhere/ClassVI/Science/Light/N12/index.htm', 'Ebook', ''],
])('decrypts %s of type "%s" with the chapter folder "%s"', async (path, type, folder) => {
  await resetDevice()
  const decryption = vi.spyOn(services.Decryption, 'Decryption').mockResolvedValue(path)
  await decryptFile(path, type)
  expect(decryption).toHaveBeenCalledWith([path, '', folder, type])
})
