/*
 * Checks which file documentIn picks from a zip, and how the bytes of that file become text.
 */
import { expect, test } from 'vitest'
import { zipOf } from '../../testing/zips'
import { documentIn } from './zippedDocument'

// The wanted file holds "reply" and the others "other", so a wrong pick shows in the text. The
// backslash in one name must count as a folder separator, or captions.json would seem to lie at
// the top.
test.each<[string, '.xml' | '.json', Record<string, string>]>([
  ['after files of other types', '.json', { 'logo.png': 'other', 'notes.xml': 'other', 'Sync.JSON': 'reply' }],
  ['above the subfolders', '.json', { 'media\\captions.json': 'other', 'Sync.json': 'reply' }],
  ['by its usual name', '.xml', { 'essay.xml': 'other', 'ResponseData.xml': 'reply' }],
  [
    "above a student's file with its usual name",
    '.xml',
    { 'work/ResponseData.xml': 'other', 'work/1/ResponseData.xml': 'other', 'Reply.xml': 'reply' },
  ],
])('finds the document %s', async (_, extension, files) => {
  expect(await documentIn([await zipOf(files)], extension)).toBe('reply')
})

test('a zip without the document is a failure', async () => {
  await expect(documentIn([await zipOf({ 'logo.png': 'other' })], '.json')).rejects.toThrow('The zip holds no .json file.')
})

const declared = (encoding: string) => `<?xml version="1.0" encoding="${encoding}"?><a>caf`

// Byte 0xe9 is "é" in windows-1252, while 0xc3 0xa9 is "é" in UTF-8. The last three cases
// therefore expect UTF-8 despite a wrong, unknown or absent declaration.
test.each([
  [declared('windows-1252'), [0xe9, 0x20, 0x96], 'é –'],
  [declared('utf-16'), [0xc3, 0xa9], 'é'],
  [declared('unheard-of'), [0xc3, 0xa9], 'é'],
  ['<a>caf', [0xc3, 0xa9], 'é'],
])('reads a document that begins with %s', async (start, bytes, end) => {
  const file = new Uint8Array([...new TextEncoder().encode(start), ...bytes])
  expect(await documentIn([await zipOf({ 'ResponseData.xml': file })], '.xml')).toBe(start + end)
})
