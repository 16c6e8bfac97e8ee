/*
 * Draws a one-page PDF after two functions have been deleted from the page and from the worker.
 * The drawing succeeds only if both sides put the functions back before pdf.js calls them.
 */
import { expect, test, vi } from 'vitest'
import { freshMain } from '../../testing/testPage'
import { waitUntil } from '../../testing/waits'

/** What pdf.js uses and Safari 17.2, the oldest that the app supports, lacks. */
const removal = 'delete Promise.withResolvers; delete ArrayBuffer.prototype.transferToFixedLength'
const asModule = (code: string) => `data:text/javascript,${encodeURIComponent(code)}`

class OlderWorker extends Worker {
  constructor(script: string | URL, options: WorkerOptions) {
    // A module's imports run in order, so the removal comes before the worker's own script. That
    // script's address must be absolute, because a module at a `blob:` address cannot resolve a
    // relative one.
    const code = `import '${asModule(removal)}'; import '${new URL(script, location.href)}'`
    super(URL.createObjectURL(new Blob([code], { type: 'text/javascript' })), options)
  }
}

const text = 'BT /F1 100 Tf 0 0 Td (M) Tj ET'
const document = new Blob([
  `%PDF-1.4
  1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
  2 0 obj <</Type/Pages/Kids[3 0 R]/Count 1>> endobj
  3 0 obj <</Type/Page/Parent 2 0 R/MediaBox[0 0 100 100]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>> endobj
  4 0 obj <</Length ${text.length}>>\nstream\n${text}\nendstream endobj
  5 0 obj <</Type/Font/Subtype/Type1/BaseFont/Helvetica>> endobj
  trailer <</Root 1 0 R>>`,
])

test('a document with text is drawn in the oldest browser that the app supports', async () => {
  await import(/* @vite-ignore */ asModule(removal))
  vi.stubGlobal('Worker', OlderWorker)
  const area = freshMain('')
  const { showPdf } = await import('./pdf')
  await showPdf({ area, tools: area, closed: new AbortController().signal, close() {} }, { path: '', fileName: '', file: document })
  const canvas = await waitUntil(() => area.querySelector('canvas'))
  // pdf.js paints the page white before it draws, so a 0 can only come from the black letter.
  expect(canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height).data).toContain(0)
})
