/*
 * Checks when the unpacked files of a reply leave the device and when they must stay. `receive`
 * stores a reply with a photo, and `keepPhoto` also writes a row that names the photo, which is
 * what protects its folder. The tests then change rows, receive again or run the clean-up of a
 * start, and look at which folders are left.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sql } from '../base/sql/sql'
import { readReply } from '../base/wire/reply'
import { textOf } from '../base/wire/xml'
import { downloadFile } from '../device/files/downloads'
import { storeFile } from '../device/files/fileJobs'
import { services } from '../device/services'
import { IsFileExists, listReplyFolders } from '../plugin/files'
import { emptyDevice, fillTables } from '../testing/device'
import { addressOf, zipOf } from '../testing/zips'
import { deleteLeftoverReplyFiles, writeRowsAndDeleteFiles } from './replyFiles'
import { hndlWSResp } from './zip'

beforeEach(async () => {
  await emptyDevice()
  const zip = addressOf(await zipOf({ 'ResponseData.xml': '<users/>', 'photo.png': 'photo' }))
  // Whatever address is asked for, the same zip is stored under the folder and name that the
  // caller chose. Replies therefore differ in their name alone.
  vi.spyOn(services.Downloader, 'downloadFileWithRequestKey').mockImplementation(([, folder, name]) =>
    downloadFile([zip, folder, name, 'true']),
  )
})

/** Receives a reply with a photo, and returns the photo's path. */
async function receive(name: string, step: Parameters<typeof hndlWSResp>[1] = {}): Promise<string> {
  // The zip's name becomes the name of the reply's folder: `demo\A.zip` is unpacked into `A`.
  const reply = readReply(`<r><StatusCode>S001</StatusCode><isZipRequired>1</isZipRequired><ZipFile>demo\\${name}.zip</ZipFile></r>`)
  return `${textOf(await hndlWSResp(reply, step), 'ExtractedDirectoryPath')}photo.png`
}

async function keepPhoto(UserID: string, name: string): Promise<string> {
  const path = await receive(name, { keepFilesFor: 'UserDetails' })
  // The row holds the path without its leading slash and with `%20` for spaces, so a folder must
  // be recognised in this form too. The folder `A 1` below is stored as `A%201`.
  await fillTables({ UserDetails: [{ UserID, UserImagePath: path.slice(1).replaceAll(' ', '%20') }] })
  return path
}

test.each([{}, { isPreloaded: true }])('nothing stays of a reply that has been read: %o', async step => {
  await receive('A', step)
  expect(await listReplyFolders()).toEqual([])
  expect(await IsFileExists('/storage/.QuilnRepository/.Downloads/A.zip')).toBe(false)
})

// Both rows name folder `A`, so it outlives the first delete and goes with the second. No row
// named `B` before either write, so it did not lose its last row and is left alone.
test('kept files go with their last row, and a reply that is still being stored stays', async () => {
  const photo = await keepPhoto('1', 'A')
  await keepPhoto('2', 'A')
  await receive('B', { keepFilesFor: 'UserDetails' })
  await writeRowsAndDeleteFiles([sql`delete from UserDetails where UserID = '1'`])
  expect(await IsFileExists(photo)).toBe(true)
  await writeRowsAndDeleteFiles([sql`delete from UserDetails where UserID = '2'`])
  expect(await listReplyFolders()).toEqual(['B'])
})

test('kept files survive a failed transaction, and another reply of the same name', async () => {
  const photo = await keepPhoto('1', 'A')
  // The second statement fails because its table does not exist. The first is rolled back with it,
  // so the row still names the photo.
  await expect(writeRowsAndDeleteFiles([sql`delete from UserDetails`, sql`delete from Nowhere`])).rejects.toThrow()
  // This reply is not to be kept, so its folder would go after reading, but it shares the folder
  // `A` with the row.
  await receive('A')
  expect(await IsFileExists(photo)).toBe(true)
})

// `crashed` and `preview` have no row and go. `Chosen` has none either, but it does not count as a
// reply folder although it lies beside them.
test("a start deletes what no row names, but not the teacher's own files", async () => {
  const chosen = '/storage/.QuilnRepository/.Extracted/Chosen/notes.txt'
  await storeFile(chosen, new Blob(['notes']))
  await keepPhoto('1', 'A 1')
  await receive('crashed', { keepFilesFor: 'UserDetails' })
  await receive('preview', { keepFilesFor: 'thisLaunch' })
  await deleteLeftoverReplyFiles()
  expect(await listReplyFolders()).toEqual(['A 1'])
  expect(await IsFileExists(chosen)).toBe(true)
})
