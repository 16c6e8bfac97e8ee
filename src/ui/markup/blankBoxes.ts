import { html } from 'lit-html'
import { live } from 'lit-html/directives/live.js'
import { htmlDecode } from './sanitiser'

export interface Blank {
  /** Counted from 1, in the order of the text. */
  number: number
  /** The width that the author asked for, in pixels. */
  width: number
}

/** Ends behind its number: in "StringDashline_3cm", the unit belongs to the text. */
const MARKER = /StringDashline_(\d+|\w*)/
const PIXELS_PER_DASH = 3.5

export const countBlanks = (markup: string) => htmlDecode(markup).match(new RegExp(MARKER, 'g'))?.length ?? 0

/** Replaces the marker of each blank by an empty element, and returns these elements. */
export function cutOutBlanks(content: DocumentFragment) {
  const blanks: { place: HTMLElement; blank: Blank }[] = []
  const texts = document.createTreeWalker(content, NodeFilter.SHOW_TEXT)
  for (let text = texts.nextNode(); text instanceof Text; text = texts.nextNode()) {
    const found = MARKER.exec(text.data)
    if (!found) continue
    const marker = text.splitText(found.index)
    marker.splitText(found[0].length)
    const place = document.createElement('span')
    marker.replaceWith(place)
    blanks.push({ place, blank: { number: blanks.length + 1, width: (Number(found[1]) || 0) * PIXELS_PER_DASH } })
  }
  return blanks
}

interface Entry {
  text: string
  /** Without it the box is disabled. */
  type?(text: string): void
}

export const blankBox = ({ number, width }: Blank, { text, type }: Entry = { text: '' }) =>
  html`<input
    id="FIB${number}"
    class="FIBTXT"
    style="--asked-width: ${width}px"
    aria-label="Blank ${number}"
    autocomplete="off"
    autocapitalize="none"
    spellcheck="false"
    ?disabled=${!type}
    .value=${live(text)}
    @input=${({ target }: Event) => target instanceof HTMLInputElement && type?.(target.value)}
    @focus=${() => addEventListener('resize', revealFocused)}
    @blur=${() => removeEventListener('resize', revealFocused)}
  />`

/** The page shrinks when the on-screen keyboard opens, which may leave the blank behind the footer. */
const revealFocused = () => document.activeElement?.scrollIntoView({ block: 'nearest' })
