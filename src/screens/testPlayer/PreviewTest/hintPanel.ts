import { html, nothing } from 'lit-html'
import type { Media } from '../../../ui/markup/mediaPaths'
import { questionMarkup } from '../../../ui/markup/questionMarkup'
import { icon } from '../../../ui/pictures/icons'
import './hintPanel.css'

/** Further hints of a question are never shown. */
export const MAX_HINTS = 3

export interface Hints {
  /** How many hints have been asked for. */
  count: number
  isOpen: boolean
}

interface Props extends Hints {
  texts: readonly string[]
  media: Media
  toggle(): void
  showNext(): void
}

export const hintPanel = (props: Props) => html`
  <section class="hint-panel" @click=${reveal}>
    <button id=${props.isOpen ? 'hintsOpen' : 'hintsClose'} class="hint-tab" aria-expanded=${props.isOpen} @click=${props.toggle}>
      ${icon('question')}<span>HINTS</span>${icon(props.isOpen ? 'minus' : 'plus')}
    </button>
    ${props.isOpen ? shownHints(props) : nothing}
  </section>`

/** Scrolls to the panel after a tap has made it grow, since it often lies at the end of the screen. */
const reveal = ({ currentTarget }: Event) => currentTarget instanceof Element && currentTarget.scrollIntoView({ block: 'nearest' })

const shownHints = ({ count, texts, media, showNext }: Props) => html`
  <div id="hints" aria-live="polite">${Array.from({ length: count }, (_, index) => hint(index + 1, texts[index], media))}</div>
  <button id="hintBtn" ?disabled=${count >= MAX_HINTS} @click=${showNext}>VIEW ANOTHER HINT</button>`

const hint = (number: number, text: string | undefined, media: Media) => html`
  <h3 class="hnt_dtlhd">Hint ${number}</h3>
  <div class="hintContent">${text?.trim() ? questionMarkup(text, media, { id: `hint${number}` }) : nothing}</div>`
