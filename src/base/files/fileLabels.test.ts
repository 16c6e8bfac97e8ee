/*
 * Pins the icon and size labels, with their fallbacks.
 */
import { expect, test } from 'vitest'
import { getResourceIconName, getZipFileSize } from './fileLabels'

// With its dot, ".pdf" misses the listed "pdf".
test.each([
  ['PDF', 'images/Pdf.png'],
  ['wma', 'images/Videos_zorv.png'],
  ['.pdf', 'images/Image1.jpg'],
  [null, 'images/Image1.jpg'],
])('the icon of %j', (extension, icon) => {
  expect(getResourceIconName(extension)).toBe(icon)
})

// 1536 / 1048576 is 0.00146, hence "0.001".
test.each([
  ['1048576', '1.000'],
  ['1536', '0.001'],
  ['', '0.000'],
])('%j bytes are %s MB', (bytes, size) => {
  expect(getZipFileSize(bytes)).toBe(size)
})
