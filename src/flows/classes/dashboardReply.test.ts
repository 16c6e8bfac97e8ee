/*
 * Feeds refused replies to `parseXmlAndDownloadZip` and checks that the status code decides:
 * nothing is returned, and a toast appears only for the codes in `dashboardRefusals`.
 */
import { beforeEach, expect, test } from 'vitest'
import { readReply } from '../../base/wire/reply'
import { emptyDevice, toasts } from '../../testing/device'
import { parseXmlAndDownloadZip } from './dashboardReply'

beforeEach(emptyDevice)

test.each([
  ['E006', ['Failed to download file from server']],
  ['E001', ['Invalid Xml']],
  ['E007', []],
])('the refusal %s returns no document, even where it names a zip', async (status, messages) => {
  const reply = readReply(`<Reply><StatusCode>${status}</StatusCode><ZipFile>Served\\old.zip</ZipFile></Reply>`)
  // Shows that the zip name was read, so the undefined result comes from the status.
  expect(reply).toMatchObject({ statusCode: status, zipFile: 'Served\\old.zip' })
  expect(await parseXmlAndDownloadZip(reply)).toBeUndefined()
  expect(toasts()).toEqual(messages)
})
