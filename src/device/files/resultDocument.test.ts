/*
 * Checks that elements can be spliced into the root element of an XML document held as a string.
 * The results are parsed again, and the tests read back both the added path and what the document
 * held before.
 */
import { expect, test } from 'vitest'
import { readXml, textOf } from '../../base/wire/xml'
import { withElements } from './resultDocument'

/**
 * The angle brackets and ampersand would be read as markup if the path went in unescaped.
 */
const PATH = `/storage/.Extracted/Ravi's <work> & more/`

// Brackets in a comment, an entity or a quoted attribute must not be taken for the root's tag or
// its end.
test.each([
  ['a plain document', '<users><user userid="501"/></users>'],
  [
    'a declaration, comments and a document type',
    '<?xml version="1.0"?>\n<!-- <a> --><!DOCTYPE users [<!ENTITY x "y">]>\n<users><user userid="501"/></users>',
  ],
  ['attributes with brackets', `<users note="a > b" other='"/>'><user userid="501"/></users>`],
  ['a comment after the end', '<users><user userid="501"/></users><!-- </users> -->'],
])('inserts the folder into the root element of %s', (_, document) => {
  const told = readXml(withElements(document, { ExtractedDirectoryPath: PATH }))
  expect(textOf(told.documentElement, 'ExtractedDirectoryPath')).toBe(PATH)
  expect(told.querySelector('users > user')?.getAttribute('userid')).toBe('501')
})

test('inserts it into an empty root element too', () => {
  const told = readXml(withElements('<users total="0" />', { ExtractedDirectoryPath: PATH }))
  expect(textOf(told, 'ExtractedDirectoryPath')).toBe(PATH)
  expect(told.documentElement.getAttribute('total')).toBe('0')
})

test('refuses text that is not XML', () => {
  expect(() => withElements('{"users": []}', {})).toThrow('no XML')
})
