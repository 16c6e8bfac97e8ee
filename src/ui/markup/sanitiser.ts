import createPurifier from 'dompurify'
import { fileAddress } from '../../base/files/devicePath'
import { addressOrEmpty } from './mediaPaths'
import { escapeTextBrackets } from './textBrackets'

const purifier = createPurifier()

// A page cannot load a `file:` address, and the library would drop it.
purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (!attribute.attrValue.startsWith('file:')) return
  if (attribute.attrName === 'filelocation') attribute.attrValue = attribute.attrValue.replace(/^file:(\/\/)?/, '')
  if (attribute.attrName === 'src' && element.localName === 'img') attribute.attrValue = addressOrEmpty(fileAddress, attribute.attrValue)
})

const rules = {
  // Style sheets, forms, classes and ids could affect the rest of the page.
  FORBID_TAGS: ['style', 'form'],
  FORBID_ATTR: ['class', 'id', 'name'],
  // Drops a formula's source text, which MathML carries next to the formula.
  ADD_FORBID_CONTENTS: ['annotation'],
  // The file that a picture or a media icon opens.
  ADD_ATTR: ['filelocation', 'fileextension'],
}

/** Returns markup from outside as inert nodes: with its styles, pictures and formulas, and with nothing in it that runs. */
export function sanitise(markup: string): DocumentFragment {
  const content = purifier.sanitize(escapeTextBrackets(markup), { ...rules, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
  // Links open in a new tab; otherwise they would replace the app's page.
  for (const link of content.querySelectorAll('a')) link.setAttribute('target', '_blank')
  return content
}

/** The plain text of markup: references resolved, tags dropped. */
export const htmlDecode = (markup: string) => sanitise(markup).textContent
