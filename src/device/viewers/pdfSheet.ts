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
  let drawing: RenderTask | undefined

  async function draw(): Promise<void> {
    isWanted = true
    const page = await pdf.getPage(number)
    const viewport = viewportFor(page, element)
    const [width, height] = [Math.round(viewport.width), Math.round(viewport.height)]
    if (!isWanted || element.querySelector('canvas')?.width === width) return
    drawing?.cancel()
    const canvas = document.createElement('canvas')
    canvas.width = width
    canvas.height = height
    drawing = page.render({ canvas, viewport })
    await drawing.promise.then(() => element.replaceChildren(canvas), ignoreFailure)
  }

  return {
    element,
    draw,
    clear() {
      isWanted = false
      drawing?.cancel()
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

/** A cancelled or broken page stays blank; the others remain readable. */
const ignoreFailure = () => {}
