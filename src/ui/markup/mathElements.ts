export const MATHML = 'http://www.w3.org/1998/Math/MathML'

/** HTML knows MathML only by its plain names; XML also allows a prefix, as in "m:mfrac". */
export function withPlainMathNames(markup: string): string {
  const prefixes = new Set([...markup.matchAll(/<(\w+):math\b/gi)].map(([, prefix]) => prefix))
  return prefixes.size ? markup.replace(/(<\/?)(\w+):/g, (start, open, prefix) => (prefixes.has(prefix) ? open : start)) : markup
}

/** Gives each `mfenced` its brackets and separators as operators, since browsers draw only what is inside it. */
export function drawFences(content: DocumentFragment): void {
  for (const fenced of content.querySelectorAll('mfenced')) {
    const separators = (fenced.getAttribute('separators') ?? ',').replace(/\s/g, '')
    const separatorBefore = (index: number) => (index ? (separators[index - 1] ?? separators.at(-1)) : undefined)
    const row = document.createElementNS(MATHML, 'mrow')
    row.append(
      ...operator(fenced.getAttribute('open') ?? '('),
      ...[...fenced.children].flatMap((item, index) => [...operator(separatorBefore(index)), item]),
      ...operator(fenced.getAttribute('close') ?? ')'),
    )
    fenced.replaceWith(row)
  }
}

function operator(sign: string | undefined): Element[] {
  if (!sign) return []
  const element = document.createElementNS(MATHML, 'mo')
  element.textContent = sign
  return [element]
}
