import type { PDFDocumentProxy, PDFPageProxy, RenderTask } from 'pdfjs-dist/legacy/build/pdf.mjs'

/** One page of a document, drawn only while it is wanted. */
export interface Sheet {
  element: HTMLElement
  draw(): Promise<void>
  clear(): void
}

/** More than this, some phones refuse to draw. */
const MOST_POINTS = 12_000_000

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
    await drawing.promise.then(() => element.replaceChildren(canvas), passOver)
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
  return page.getViewport({ scale: Math.min(sharp, Math.sqrt(MOST_POINTS / (width * height))) })
}

/** A page that was cancelled, or that is broken, stays white; the others can be read all the same. */
const passOver = () => {}
