import { html } from 'lit-html'
import { styleMap } from 'lit-html/directives/style-map.js'
import { type Media, pictureAddress } from '../markup/mediaPaths'
import './zonedPicture.css'

export interface Picture {
  path: string
  /** The natural size in pixels; 0 leaves it to the file. */
  width: number
  height: number
  zones: readonly Zone[]
}

/** A place on a picture. `x` and `y` give its top left corner in per cent of the picture's width and height. */
export interface Zone {
  ident: string
  x: number
  y: number
}

/** Reads the `dragDropOptionText` of a question. Returns nothing when it does not describe a picture with zones. */
export function readPicture(json: string | null): Picture | undefined {
  try {
    const { imageData, imWidth, imHigth, responseLabels } = JSON.parse(json ?? '')
    if (typeof imageData !== 'string' || imageData === '') return undefined
    return { path: imageData, width: numberIn(imWidth), height: numberIn(imHigth), zones: responseLabels.map(readZone) }
  } catch {
    return undefined
  }
}

const readZone = ({ ident, x, y }: Record<string, unknown>, index: number): Zone => ({
  ident: String(ident ?? index),
  x: numberIn(x),
  y: numberIn(y),
})

const numberIn = (value: unknown) => Number.parseFloat(String(value)) || 0

interface Props {
  picture: Picture
  media: Media
  /** A picture that is too wide either keeps its natural size and scrolls sideways, or is scaled down. */
  size: 'natural' | 'scaled'
  drawZone(zone: Zone, index: number): unknown
}

const scrollHint = (width: number) =>
  html`<div class="scroll-hint" style="--picture-width: ${width}px" aria-hidden="true"><p>Move the picture sideways to see all of it.</p></div>`

/** A picture with something placed at each of its zones. */
export function zonedPicture({ picture: { path, width, height, zones }, media, size, drawZone }: Props) {
  const box = { width: width ? `${width}px` : undefined, aspectRatio: width && height ? `${width} / ${height}` : undefined }
  return html`
    ${size === 'natural' ? scrollHint(width) : ''}
    <div class="zoned-picture ${size}">
      <div id="divImg">
        <img src=${pictureAddress(path, media)} alt="Picture of the question" draggable="false" style=${styleMap(box)} />
        ${zones.map((zone, index) => html`<div class="zone" style="--x: ${zone.x}%; --y: ${zone.y}%">${drawZone(zone, index)}</div>`)}
      </div>
    </div>`
}
