import type { Locator } from '@playwright/test'

const START = '⟦'
const AWKWARD = `f''(x) R&D a<b "½" \\ % # 😀 हिन्दी –⟧`

/** What every text of the school ends with on the screen. The blank lets long names break there. */
export const SHOWN_ENDING = ` ${START}${AWKWARD}`

/** The same as the school sends it: with a character that XML forbids, and one that is escaped once more than it should be. */
export const SENT_ENDING = SHOWN_ENDING.replace('–', '\u000b&ndash;')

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
