import createPurifier from 'dompurify'
import { fileAddress } from '../../base/files/devicePath'
import { drawFences, MATHML, withPlainMathNames } from './mathElements'
import { addressOrEmpty } from './mediaPaths'
import { escapeTextBrackets } from './textBrackets'

const purifier = createPurifier()

purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  const isLink = /^(xlink:)?href$/.test(attribute.attrName)
  // In Firefox and Safari, any part of a formula may be a link, and opens it in place of the app's page.
  if (isLink && (element.namespaceURI === MATHML || leadsIntoApp(attribute.attrValue))) attribute.keepAttr = false
  // A cell that covers thousands of rows and columns would block the browser.
  if (attribute.attrName.endsWith('span') && Number.parseInt(attribute.attrValue, 10) > 100) attribute.keepAttr = false
  // A page cannot load a `file:` address, and the library would drop it.
  if (!attribute.attrValue.startsWith('file:')) return
  if (attribute.attrName === 'filelocation') attribute.attrValue = attribute.attrValue.replace(/^file:(\/\/)?/, '')
  if (attribute.attrName === 'src' && element.localName === 'img') attribute.attrValue = addressOrEmpty(fileAddress, attribute.attrValue)
})

/** Holds for the app's own host and for every address without one. Such a link could open any page of the app, or sign in. */
const leadsIntoApp = (address: string) => Object.assign(document.createElement('a'), { href: address }).host === location.host

const formControls = 'button datalist fieldset input label legend meter optgroup option output progress select textarea'.split(' ')

/** What names elements of the page, looks like them to its styles and scripts, or moves its keyboard focus. */
const pageReferences = 'class command commandfor for headers id list name popover popovertarget role slot tabindex usemap'.split(' ')

// Markup from outside must not affect the page around it. A label, for example, would pass its taps on to a button there.
const rules = {
  FORBID_TAGS: ['style', 'form', 'dialog', ...formControls],
  // With `rel="opener"`, the page behind a link could replace the app. With `crossorigin`, another host's subtitles load at once.
  FORBID_ATTR: [...pageReferences, 'rel', 'crossorigin'],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  // Drops a formula's source text, which MathML carries next to the formula.
  ADD_FORBID_CONTENTS: ['annotation'],
  // The file that a picture or a media icon opens.
  ADD_ATTR: ['filelocation', 'fileextension'],
}

/** Returns markup from outside as inert nodes: with its styles, pictures and formulas, and with nothing in it that runs. */
export function sanitise(markup: string): DocumentFragment {
  const html = escapeTextBrackets(withPlainMathNames(markup))
  const content = purifier.sanitize(html, { ...rules, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
  drawFences(content)
  // Links open in a new tab; otherwise they would replace the app's page.
  for (const link of content.querySelectorAll('a')) link.setAttribute('target', '_blank')
  loadForeignMediaOnlyWhenPlayed(content)
  return content
}

/** Otherwise the browser could ask the teacher for a password of the other host, over the app and without a tap. */
function loadForeignMediaOnlyWhenPlayed(content: DocumentFragment): void {
  for (const source of content.querySelectorAll<HTMLMediaElement | HTMLSourceElement>(':is(audio, video, source)[src]')) {
    const media = source.closest<HTMLMediaElement>('audio, video')
    const isForeign = !source.src.startsWith('data:') && !leadsIntoApp(source.src)
    if (media && isForeign) Object.assign(media, { preload: 'none', autoplay: false, controls: true })
  }
}

/** The plain text of markup: references resolved, tags dropped. */
export const htmlDecode = (markup: string) => sanitise(markup).textContent
