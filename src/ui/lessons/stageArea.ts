import { html, nothing } from 'lit-html'
import { appendZeroIfSingleDigit } from '../../base/text/text'
import './stageArea.css'

interface StageArea {
  stages: readonly { code: string; title: string }[]
  openCode: string
  open(code: string): unknown
  /** The text and resources of the open stage. */
  content: unknown
}

/** The numbered stages of a lesson, and the open one: in a row above it on a phone, beside it on a tablet. */
export const stageArea = ({ stages, openCode, open, content }: StageArea) => html`
  <div class="stage-area">
    <nav aria-label="Stages">
      ${stages.map(
        ({ code, title }, index) => html`
          <button aria-current=${code === openCode ? 'step' : nothing} @click=${(event: Event) => openFromTop(event, () => open(code))}>
            <span class="number">${appendZeroIfSingleDigit(index + 1)}</span> <span class="title">${title}</span>
          </button>`,
      )}
    </nav>
    <section class="stage">
      <h2>${stages.find(({ code }) => code === openCode)?.title}</h2>
      ${content}
    </section>
  </div>`

/** The numbers stay in view while a long stage is scrolled, so the next stage would otherwise open in its middle. */
function openFromTop({ currentTarget }: Event, open: () => unknown): void {
  const area = currentTarget instanceof Element ? currentTarget.closest('.stage-area') : null
  if (area && area.getBoundingClientRect().top < 0) area.scrollIntoView()
  open()
}
