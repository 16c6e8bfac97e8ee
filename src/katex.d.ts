declare module 'katex/contrib/auto-render' {
  import type { KatexOptions } from 'katex'

  interface Delimiter {
    left: string
    right: string
    display: boolean
  }

  /** Puts formulas in place of their source, in all texts of the element. */
  export default function renderMathInElement(element: HTMLElement, options: KatexOptions & { delimiters: Delimiter[] }): void
}
