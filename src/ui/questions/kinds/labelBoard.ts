/*
 * Lets labels be dragged between the slots beside a picture and the zones on it. The board's
 * elements are built once and then moved, not redrawn. A drop moves the label and reports a new
 * answer through change; update then arranges the labels by the answer it receives, so the answer
 * has the last word on what lies in a zone.
 */
import { html, render } from 'lit-html'
import { unselectable } from '../../drag/dragElements'
import { draggable } from '../../drag/draggable'
import type { Media } from '../../markup/mediaPaths'
import { type Widget, withOwnNodes } from '../../markup/ownNodes'
import { questionMarkup } from '../../markup/questionMarkup'
import { htmlDecode } from '../../markup/sanitiser'
import { type Picture, type Zone, zonedPicture, zoneSizeFor } from '../../pictures/zonedPicture'
import type { Answer, Answering, Choice } from '../question'
import './labelBoard.css'

interface Board {
  picture: Picture
  choices: readonly Choice[]
}

const PIXELS_PER_CHARACTER = 7
const MIN_LABEL_WIDTH = 40

/** A picture with drop zones and, beside it, a slot for each label. A zone or slot holds one label at most. */
export const labelBoard = withOwnNodes(({ picture, choices }: Board, first: Answering): Widget<Answering> => {
  // Renewed at every update, because drop must build on the latest answer and not on the first.
  let current = first
  const board = Object.assign(document.createElement('div'), { className: 'label-board' })
  render(emptyBoard({ picture, choices }, first.media), board)
  // In the order of picture.zones, so an index in one list is valid in the other.
  const zones = [...board.querySelectorAll<HTMLElement>('.dropArea')]
  const slots = [...board.querySelectorAll<HTMLElement>('.sequenceDrag')]
  const labels = new Map(choices.map(choice => [labelFor(choice, first.media), choice.key]))

  function drop(label: HTMLElement, _: Event, target: HTMLElement): void {
    // Must come before the move, after which the label's parent is another element.
    if (label.parentElement?.matches('.sequenceDrag')) label.parentElement.classList.add('selected')
    if (holdsLabel(target)) return
    target.append(label)
    const key = labels.get(label) ?? ''
    // Takes the label out of its former zone: moving label 1 from "top" to "bottom" leaves only
    // "bottom".
    const others = [...current.answer].filter(([, other]) => other !== key)
    // A slot is not among the zones, so the index is -1 and no zone is found. The label then just
    // leaves the answer.
    const zone = picture.zones[zones.indexOf(target)]
    current.change(new Map(zone ? [...others, [zone.ident, key]] : others))
  }

  /** Puts the labels of the answer into their zones, and every other label that is in no slot into a free one. */
  function arrange(answer: Answer): void {
    for (const [index, [label, key]] of [...labels].entries()) {
      const zone = zones[picture.zones.findIndex(({ ident }) => answer.get(ident) === key)]
      // A label stays in the slot it has. Otherwise the search starts at its own slot and goes
      // round to the earlier ones.
      const slot = slots.find(slot => slot.contains(label)) ?? [...slots.slice(index), ...slots].find(slot => !holdsLabel(slot))
      const place = zone ?? slot
      if (zone) label.classList.add('dropped')
      // Appending again to the same parent would still detach the label, and it would lose the
      // focus.
      if (label.parentElement !== place) place?.append(label)
    }
  }

  draggable([...zones, ...slots], {
    delegate: '.itm',
    droptarget: '.drop',
    placeholder: true,
    revert: true,
    scroll: true,
    container: board,
    drop,
  })
  unselectable([board])
  return {
    node: board,
    update(answering) {
      current = answering
      arrange(answering.answer)
    },
  }
})

const holdsLabel = (place: Element) => place.querySelector('.itm') !== null

const labelWidth = (choices: readonly Choice[]) =>
  Math.max(MIN_LABEL_WIDTH, ...choices.map(({ text }) => htmlDecode(text).trim().length * PIXELS_PER_CHARACTER))

function emptyBoard({ picture, choices }: Board, media: Media) {
  // All zones share the size that the longest label needs: 15 characters count as 105 pixels,
  // which makes zones 117 wide.
  const zoneSize = zoneSizeFor(labelWidth(choices))
  return html`
    <div id="dragDropDiv">${zonedPicture({ picture, media, zoneSize, drawZone })}</div>
    <div class="label-slots" style="--slot-width: ${zoneSize.width + 20}px">
      ${choices.map((_, index) => html`<div id="seqOption_${index + 1}" class="drop sequenceDrag" role="group" aria-label="Slot ${index + 1}"></div>`)}
    </div>`
}

const drawZone = (_: Zone, index: number) => html`
  <div id="div${index + 1}" class="drop dropArea" role="group" aria-label="Place ${index + 1}"></div>
  <span class="dotClass"></span>`

function labelFor({ text }: Choice, media: Media): HTMLElement {
  const label = Object.assign(document.createElement('button'), { type: 'button', className: 'itm' })
  label.ariaRoleDescription = 'draggable label'
  render(questionMarkup(text, media), label)
  return label
}
