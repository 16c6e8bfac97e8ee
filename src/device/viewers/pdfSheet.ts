import type { PDFDocumentProxy, PDFPageProxy, RenderTask } from 'pdfjs-dist/legacy/build/pdf.mjs'

/** One page of a PDF, drawn on demand. */
export interface Sheet {
  element: HTMLElement
  draw(): Promise<void>
  clear(): void
}

/** Some phones refuse to draw a larger canvas. */
const MAX_CANVAS_PIXELS = 12_000_000

export function sheetFor(pdf: PDFDocumentProxy, number: number): Sheet {
  const element = document.createElement('div')
  element.className = 'sheet'
  element.role = 'img'
  element.ariaLabel = `Page ${number}`
  let isWanted = false
  /** The canvas that is shown or being drawn. */
  let canvas: HTMLCanvasElement | undefined
  let drawing: RenderTask | undefined
  let drawn: Promise<void> | undefined

  async function draw(): Promise<void> {
    isWanted = true
    const page = await pdf.getPage(number)
    const viewport = viewportFor(page, element)
    const [width, height] = [Math.round(viewport.width), Math.round(viewport.height)]
    if (isWanted && canvas?.width !== width) {
      drawing?.cancel()
      const next = document.createElement('canvas')
      next.width = width
      next.height = height
      canvas = next
      drawing = page.render({ canvas, viewport })
      drawn = drawing.promise.then(
        () => element.replaceChildren(next),
        // A broken page stays blank; the others remain readable. A cancelled drawing ends with the one that has replaced it.
        () => (canvas === next ? undefined : drawn),
      )
    }
    await drawn
  }

  return {
    element,
    draw,
    clear() {
      isWanted = false
      drawing?.cancel()
      canvas = undefined
      drawn = undefined
      element.replaceChildren()
    },
  }
}

function viewportFor(page: PDFPageProxy, element: HTMLElement) {
  const { width, height } = page.getViewport({ scale: 1 })
  element.style.setProperty('--shape', `${width / height}`)
  const sharp = (element.clientWidth * devicePixelRatio) / width
  return page.getViewport({ scale: Math.min(sharp, Math.sqrt(MAX_CANVAS_PIXELS / (width * height))) })
}
