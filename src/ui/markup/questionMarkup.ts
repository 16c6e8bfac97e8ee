import { html, nothing, render, type TemplateResult } from 'lit-html'
import { icon } from '../pictures/icons'
import { type Blank, blankBox, cutOutBlanks } from './blankBoxes'
import { formulaBlock } from './formulas'
import { getVideoAudioFormatIcon, withKnownElements } from './mediaElements'
import type { Media } from './mediaPaths'
import { type Widget, withOwnNodes } from './ownNodes'
import { sanitise } from './sanitiser'
import './questionMarkup.css'

interface Options {
  /** Names the icons of sounds and films: "img" and this id, from the second icon on with its number. */
  id?: string
  /** Draws each blank. By default a blank is an empty, disabled box. */
  drawBlank?(blank: Blank): TemplateResult
}

type Props = Options & { media: Media; isAnswer?: boolean }

/** Draws the markup of a question, a choice, a hint or an instruction: sanitised, with formulas, blanks and media that open at a tap. */
export const questionMarkup = (markup: string, media: Media, options: Options = {}) => markupBlock(markup, { media, ...options })

/** Draws a student's written answer in the same way, but without blanks: the marker of a blank is text there. */
export const answerMarkup = (markup: string, media: Media) => markupBlock(markup, { media, isAnswer: true })

const markupBlock = withOwnNodes((markup: string, { media, id, isAnswer }: Props): Widget<Props> => {
  const content = sanitise(withKnownElements(markup, media))
  const blanks = isAnswer ? [] : cutOutBlanks(content)
  for (const picture of content.querySelectorAll<HTMLImageElement>('img[FileLocation]')) openAtTap(picture, media)
  content.querySelectorAll('span[FileLocation]').forEach((placeholder, index) => {
    placeholder.replaceWith(mediaButton(placeholder, media, id && `img${id}${index ? `_${index + 1}` : ''}`))
  })
  const node = formulaBlock(content)
  node.classList.add('question-markup')
  node.classList.toggle('written-by-student', Boolean(isAnswer))
  return {
    node,
    update({ drawBlank = blankBox }) {
      for (const { place, blank } of blanks) render(drawBlank(blank), place)
    },
  }
})

/** Opens an element's file. The tap is used up, so it neither ticks the option nor takes the item around the element. */
const opener = (element: Element, media: Media) => (event: Event) => {
  event.preventDefault()
  event.stopPropagation()
  return media.open(element.getAttribute('FileLocation') ?? '')
}

function openAtTap(picture: HTMLImageElement, media: Media): void {
  const launchImage = opener(picture, media)
  picture.role = 'button'
  picture.tabIndex = 0
  picture.draggable = false
  picture.alt ||= 'Picture'
  picture.addEventListener('click', launchImage)
  picture.addEventListener('keydown', event => (event.key === 'Enter' || event.key === ' ') && launchImage(event))
}

function mediaButton(placeholder: Element, media: Media, id: string | undefined): Node {
  const extension = placeholder.getAttribute('FileExtension') ?? ''
  const holder = document.createElement('span')
  const button = html`<button
    type="button"
    class="media-button"
    id=${id ?? nothing}
    FileLocation=${placeholder.getAttribute('FileLocation')}
    FileExtension=${extension}
    @click=${opener(placeholder, media)}
  >${icon(getVideoAudioFormatIcon(extension))}${placeholder.textContent}</button>`
  render(button, holder)
  return holder
}
