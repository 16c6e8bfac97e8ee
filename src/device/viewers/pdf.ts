import './safari17'
import { getDocument, PDFDataRangeTransport, type PDFDocumentProxy, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { NotInstalled } from '../../base/files/servedAddress'
import { OtherAppNeeded } from './offerOtherApps'
import { type Sheet, sheetFor } from './pdfSheet'
import type { ViewedFile, ViewerOverlay } from './viewer'
import { makeZoomable } from './zoom'

/** Renders a PDF with pdf.js, since phones cannot show one in a frame. Its "legacy" build also runs in older browsers. */
export async function showPdf(overlay: ViewerOverlay, { file }: ViewedFile): Promise<void> {
  const pdf = await open(file, overlay.closed)
  const first = await pdf.getPage(1)
  const { width, height } = first.getViewport({ scale: 1 })
  const pages = document.createElement('div')
  pages.className = 'pages'
  // Pages take the first page's shape until they are drawn; measuring a long book would take seconds.
  pages.style.setProperty('--shape', `${width / height}`)
  const sheets = Array.from({ length: pdf.numPages }, (_, index) => sheetFor(pdf, index + 1))
  pages.append(...sheets.map(({ element }) => element))
  overlay.area.replaceChildren(pages)
  makeZoomable(overlay)
  drawVisiblePages(overlay, pages, sheets)
  await sheets[0]?.draw()
}

async function open(file: Blob, closed: AbortSignal): Promise<PDFDocumentProxy> {
  const port = new Worker(new URL('./pdfWorker.ts', import.meta.url), { type: 'module' })
  closed.addEventListener('abort', () => port.terminate())
  // pdf.js would wait forever for a worker whose script did not arrive.
  const failed = new Promise<never>((_, reject) => port.addEventListener('error', () => reject(new NotInstalled())))
  const opening = getDocument({
    worker: PDFWorker.create({ port }),
    range: rangeTransport(file),
    rangeChunkSize: 2 ** 18,
    disableAutoFetch: true,
    disableStream: true,
    BinaryDataFactory: Extras,
  })
  return Promise.race([opening.promise, failed]).catch(error => {
    throw error.name === 'PasswordException' ? new OtherAppNeeded('This document has a password. Another app can open it.') : error
  })
}

/** Reads only what the pages on the screen need, so that large documents open at once. */
function rangeTransport(file: Blob): PDFDataRangeTransport {
  const parts = new PDFDataRangeTransport(file.size, null)
  parts.requestDataRange = async (begin, end) => parts.onDataRange(begin, new Uint8Array(await file.slice(begin, end).arrayBuffer()))
  return parts
}

/** Assets that some documents need: decoders for scanned pages, and symbol fonts. */
const extras = import.meta.glob<string>(
  ['/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg,qcms_bg}.wasm', '/node_modules/pdfjs-dist/standard_fonts/Foxit{Symbol,Dingbats}.pfb'],
  { eager: true, query: '?url', import: 'default' },
)

class Extras {
  async fetch({ filename }: { filename: string }): Promise<Uint8Array> {
    const files = filename.endsWith('.bcmap') ? (await import('./characterMaps')).characterMaps : extras
    const address = Object.entries(files).find(([path]) => path.endsWith(`/${filename}`))?.[1]
    if (!address) throw new Error(`${filename} does not come with the app.`)
    return new Uint8Array(await (await fetch(address)).arrayBuffer())
  }
}

/** Draws only the pages near the viewport; a whole book would exhaust a phone's memory. */
function drawVisiblePages({ area, closed }: ViewerOverlay, pages: HTMLElement, sheets: readonly Sheet[]): void {
  const near = new Set<Sheet>()
  const arrivals = new IntersectionObserver(
    entries => {
      for (const { target, isIntersecting } of entries) {
        const sheet = sheets.find(({ element }) => element === target)
        if (!sheet) continue
        if (isIntersecting) near.add(sheet)
        else near.delete(sheet)
        void (isIntersecting ? sheet.draw() : sheet.clear())
      }
    },
    { root: area, rootMargin: '50% 0px' },
  )
  for (const { element } of sheets) arrivals.observe(element)

  // After a zoom or rotation, redraws the pages at the new resolution.
  let pause: ReturnType<typeof setTimeout>
  const growth = new ResizeObserver(() => {
    clearTimeout(pause)
    pause = setTimeout(() => {
      for (const sheet of near) void sheet.draw()
    }, 150)
  })
  growth.observe(pages)

  closed.addEventListener('abort', () => {
    arrivals.disconnect()
    growth.disconnect()
  })
}
