import type { Locator } from '@playwright/test'

const START = '⟦'
const AWKWARD = `f'(x) R&D a<b "½" \\ % # 😀 हिन्दी⟧`

/** Stands at the end of every text that the school sends. The blank lets long names break there. */
export const TEXT_ENDING = ` ${START}${AWKWARD}`

/** Returns what a page makes of this ending wherever it shows it otherwise than the school has written it. */
export const spoiltEndings = (root: Locator) =>
  root.evaluate(
    (html, { START, AWKWARD }) => {
      const labels = [...html.querySelectorAll('[aria-label], [title], [alt]')].flatMap(({ ariaLabel, attributes }) => [
        ariaLabel,
        attributes.getNamedItem('title')?.value,
        attributes.getNamedItem('alt')?.value,
      ])
      const inputs = [...html.querySelectorAll('input, textarea')].map(input => (input as HTMLInputElement).value)
      const endings = [html.querySelector('body')?.textContent, ...labels, ...inputs].flatMap(text => text?.split(START).slice(1) ?? [])
      // Some views shorten a long text, and say so with three dots.
      const isShortened = (ending: string) => AWKWARD.startsWith(ending.replace(/\.{3}.*/s, ''))
      const spoilt = endings.filter(ending => !ending.startsWith(AWKWARD) && !isShortened(ending))
      return [...new Set(spoilt.map(ending => ending.slice(0, 2 * AWKWARD.length)))]
    },
    { START, AWKWARD },
  )
