/*
 * Checks classes by extension, dot included; one in no list gives "other".
 */
import { expect, test } from 'vitest'
import { getFileTypeClass } from './fileTypeClasses'

test.each([
  ['.wma', 'Videos'],
  ['.jpeg', 'Image'],
  ['.zip', 'other'],
])('%s is of the class %s', (extension, fileClass) => {
  expect(getFileTypeClass(extension)).toBe(fileClass)
})
