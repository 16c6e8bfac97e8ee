/*
 * Checks the two ways in which download answers differ on iOS: the document is percent-escaped,
 * and paths are given as screens there expect them.
 */
import { beforeAll, expect, test } from 'vitest'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { readXml, textOf } from '../../base/wire/xml'
import { native } from '../../plugin/bridge'
import { downloadFile } from '../../plugin/Downloader'
import { getDirectoryPath } from '../../plugin/deviceStorage'
import { delete_file, IsFileExists } from '../../plugin/files'
import { startTestDevice } from '../../testing/device'
import { addressOf, zipOf } from '../../testing/zips'

beforeAll(() => startTestDevice({ platform: 'ios' }))

/**
 * Contains percent signs of its own. They must be escaped too, or decoding would turn %22 into a
 * quote that ends the attribute.
 */
const link = 'https://demo.school/?q=%22half%22%0D%250A'
const address = addressOf(await zipOf({ 'reply.xml': `<users>\n  <user name="[Ravi]" link="${link}"/>\n</users>`, 'photo.png': '' }))

test('documents arrive escaped, and screens get them readable', async () => {
  // Calls the bridge directly, because `downloadFile` returns the document already decoded.
  const raw = await native('Downloader', 'downloadFile', [address, DOWNLOAD_PATH, 'ABC.zip', 'true'])
  expect(raw).not.toMatch(/[<> "[\]\n]/)
  const reply = readXml(await downloadFile(address, DOWNLOAD_PATH, 'ABC.zip', true))
  const user = reply.querySelector('user')
  expect([user?.getAttribute('name'), user?.getAttribute('link')]).toEqual(['[Ravi]', link])
})

test('paths lie inside the documents folder, which screens strip and prepend again', async () => {
  const reply = readXml(await downloadFile(address, DOWNLOAD_PATH, 'ABC.zip', true))
  const [, kept] = textOf(reply, 'ExtractedDirectoryPath').split('Documents/')
  expect(await IsFileExists(`${await getDirectoryPath()}${kept}photo.png`)).toBe(true)

  // `zipFilePath` is only the folder, without its leading slash, so the third slash and the file
  // name are added here.
  const zip = `file:///${textOf(reply, 'zipFilePath')}ABC.zip`
  expect(await IsFileExists(zip)).toBe(true)
  await delete_file(zip)
  expect(await IsFileExists(zip)).toBe(false)
})
