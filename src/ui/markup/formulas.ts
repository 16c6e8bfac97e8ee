import { awaitSize, keepPlaceOf } from './latePictures'
import { withOwnNodes } from './ownNodes'
import { sanitise } from './sanitiser'
import { letTablesScroll } from './wideTables'
import './formulas.css'

/** Matches TeX formulas: `$$…$$` and `\[…\]` as blocks, `\(…\)` inline. MathML needs no conversion. */
const TEX = /\$\$(.+?)\$\$|\\\[(.+?)\\\]|\\\((.+?)\\\)/s

/** Renders a student's HTML answer with its styles, images and formulas, sanitised so that nothing in it runs. */
export const withFormulas = (answer: string) => answerBlock(answer, undefined)

const answerBlock = withOwnNodes((answer: string) => ({ node: formulaBlock(sanitise(answer)) }))

/** Puts sanitised content into a block that it cannot draw outside of. Formulas in TeX are drawn a moment later. */
export function formulaBlock(content: DocumentFragment): HTMLElement {
  const block = document.createElement('div')
  block.className = 'with-formulas'
  block.append(content)
  for (const picture of block.querySelectorAll('img')) {
    keepProportions(picture)
    keepPlaceOf(picture)
  }
  letTablesScroll(block)
  if (TEX.test(block.textContent)) void awaitSize(drawTeX(block))
  return block
}

/** Lets the height of a picture follow from its width, up to the height in its style. A narrow screen limits only the width. */
function keepProportions({ style }: HTMLImageElement): void {
  if (!style.width || !style.height) return
  style.setProperty('--asked-height', style.height)
  style.height = ''
}

/** Replaces TeX with MathML in place. The library is loaded lazily, since few answers need it. */
async function drawTeX(content: HTMLElement): Promise<void> {
  const { default: temml } = await import('temml')
  const texts = document.createTreeWalker(content, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    const found = TEX.exec(text.data)
    if (!found) continue
    const [source, dollars, square, round] = found
    const place = text.splitText(found.index)
    place.splitText(source.length)
    const formula = document.createElement('span')
    temml.render(dollars ?? square ?? round ?? '', formula, { displayMode: !round })
    // Left by `\label` and `\ref`. They might name elements of the page.
    for (const named of formula.querySelectorAll('[id], [href]')) {
      named.removeAttribute('id')
      named.removeAttribute('href')
    }
    place.replaceWith(formula)
  }
}
