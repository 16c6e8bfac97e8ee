/** Replaces the page by the given markup, inside a `main` element that it returns. */
export function freshMain(markup = ''): HTMLElement {
  const main = document.createElement('main')
  main.innerHTML = markup
  document.body.replaceChildren(main)
  scrollTo(0, 0)
  return main
}

/** The first element that matches; fails the test when there is none. */
export function element(selector: string): HTMLElement {
  const found = document.querySelector<HTMLElement>(selector)
  if (!found) throw new Error(`No element matches ${selector}`)
  return found
}

export const elements = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)]

export const textsOf = (selector: string) => elements(selector).map(({ textContent }) => textContent.trim())
