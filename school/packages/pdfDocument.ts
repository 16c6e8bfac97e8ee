/** A drawing as wide as the text, in PDF operators. Its origin is its bottom left corner. */
export interface Figure {
  height: number
  operators: string
}

interface Sheet {
  heading: string
  subheading: string
  /** A colour like "#1e3a8a". */
  colour: string
  /** Stands above the paragraphs. */
  figure?: Figure
  paragraphs: readonly string[]
  /** How many ruled lines follow each paragraph. */
  answerLines: number
}

const LEFT = 56
const RIGHT = 539
export const FIGURE_WIDTH = RIGHT - LEFT
const CHARACTERS_PER_LINE = 74

/** Writes a PDF of one A4 page. It uses a standard font, so characters outside Latin-1 are left out. */
export function pdfDocument({ heading, subheading, colour, figure, paragraphs, answerLines }: Sheet): Uint8Array {
  const drawing = [`${rgb(colour)} rg 0 822 595 20 re f 0.35 g`, text(subheading, 11, 780), '0.1 g 0.75 G', text(heading, 22, 750)]
  let y = 720
  if (figure) {
    y -= figure.height
    drawing.push(`q 1 0 0 1 ${LEFT} ${y} cm 0 0 ${FIGURE_WIDTH} ${figure.height} re W n`, figure.operators, 'Q')
  }
  for (const paragraph of paragraphs) {
    y -= 22
    for (const line of wrapped(paragraph)) {
      drawing.push(text(line, 13, y))
      y -= 18
    }
    for (let count = 0; count < answerLines; count++) {
      drawing.push(`${LEFT} ${y - 12} m ${RIGHT} ${y - 12} l S`)
      y -= 30
    }
  }
  return pdfFile(drawing.join('\n'))
}

export const rgb = (colour: string) => [1, 3, 5].map(at => (Number.parseInt(colour.slice(at, at + 2), 16) / 255).toFixed(2)).join(' ')

const wrapped = (paragraph: string) => paragraph.match(new RegExp(`\\S.{0,${CHARACTERS_PER_LINE - 1}}(?=\\s|$)`, 'g')) ?? []

export const text = (line: string, size: number, y: number, x = LEFT) =>
  `BT /F1 ${size} Tf ${x} ${y} Td (${line.replace(/[^ -ÿ]/g, '').replace(/[\\()]/g, '\\$&')}) Tj ET`

function pdfFile(drawing: string): Uint8Array {
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${drawing.length} >>\nstream\n${drawing}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ]
  let body = '%PDF-1.4\n'
  let offsets = '0000000000 65535 f \n'
  for (const [index, object] of objects.entries()) {
    offsets += `${String(body.length).padStart(10, '0')} 00000 n \n`
    body += `${index + 1} 0 obj\n${object}\nendobj\n`
  }
  const size = objects.length + 1
  return Buffer.from(
    `${body}xref\n0 ${size}\n${offsets}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`,
    'latin1',
  )
}
