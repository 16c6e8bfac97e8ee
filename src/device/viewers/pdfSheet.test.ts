/*
 * Calls `draw` again while the first drawing runs, once at the same width and once at another, and
 * then draws the page anew after `clear`.
 */
import './safari17'
import { getDocument, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { expect, test } from 'vitest'
import { freshMain } from '../../testing/testPage'
import { sheetFor } from './pdfSheet'

test.each([
  ['is asked for again', ''],
  ['gets another width', '200px'],
])('a page that %s while it is drawn is finished once it shows, also when it comes back into view', async (_, width) => {
  const port = new Worker(new URL('./pdfWorker.ts', import.meta.url), { type: 'module' })
  const pdf = await getDocument({ url: '/src/testing/files/pages.pdf', worker: PDFWorker.create({ port }) }).promise
  const { element, draw, clear } = sheetFor(pdf, 1)
  const isSharp = () => element.querySelector('canvas')?.width === Math.round(element.clientWidth * devicePixelRatio)
  freshMain().append(element)
  const finished = draw()
  // The first `draw` asked for this page earlier and so goes on first: the second `draw` meets a
  // rendering under way.
  await pdf.getPage(1)
  element.style.width = width
  void draw()
  await finished
  expect(isSharp()).toBe(true)
  clear()
  await draw()
  expect(isSharp()).toBe(true)
  port.terminate()
})
