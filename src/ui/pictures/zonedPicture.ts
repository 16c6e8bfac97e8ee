import { html, nothing } from 'lit-html'
import { ref } from 'lit-html/directives/ref.js'
import { styleMap } from 'lit-html/directives/style-map.js'
import { keepPlaceOf } from '../markup/latePictures'
import { type Media, pictureAddress } from '../markup/mediaPaths'
import { scrollHint } from '../markup/scrollHint'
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
  /** With it, a picture that is too wide is scaled down as far as its zones stay apart. Without it, it keeps its natural size. */
  zoneSize?: Size
  drawZone(zone: Zone, index: number): unknown
}

/** In pixels. */
interface Size {
  width: number
  height: number
}

const LINE_HEIGHT = 15
const MIN_ZONE_HEIGHT = 40
const MAX_ZONE_WIDTH = 144
const PADDING = { width: 12, height: 6 }

/** The size of a zone for a label that would be this wide on one line. Long ones wrap, so that a zone never covers most of the picture. */
export function zoneSizeFor(labelWidth: number): Size {
  const width = Math.min(labelWidth + PADDING.width, MAX_ZONE_WIDTH)
  const lines = Math.ceil(labelWidth / (width - PADDING.width))
  return { width, height: Math.max(MIN_ZONE_HEIGHT, lines * LINE_HEIGHT + PADDING.height) }
}

const ZONE_GAP = 4
const MAX_ENLARGEMENT = 1.5

/** The least width of the picture at which its zones do not overlap, or its natural width if they would need a far larger one. */
function leastWidth(picture: Picture, zoneSize: Size): number {
  for (let scale = 0.1; scale <= MAX_ENLARGEMENT; scale += 0.05) if (areApart(picture, scale, zoneSize)) return picture.width * scale
  return picture.width
}

function areApart({ width, height, zones }: Picture, scale: number, zoneSize: Size): boolean {
  // As the style sheet places them: a zone moves up and to the left until it fits.
  const start = (percent: number, length: number, ownLength: number) =>
    Math.max(0, Math.min((percent / 100) * length * scale, length * scale - ownLength))
  const corners = zones.map(({ x, y }) => [start(x, width, zoneSize.width), start(y, height, zoneSize.height)] as const)
  return corners.every(([left, top], index) =>
    corners
      .slice(index + 1)
      .every(([x, y]) => Math.abs(x - left) >= zoneSize.width + ZONE_GAP || Math.abs(y - top) >= zoneSize.height + ZONE_GAP),
  )
}

/** A picture with something placed at each of its zones. */
export function zonedPicture({ picture, media, zoneSize, drawZone }: Props) {
  const { path, width, height, zones } = picture
  const minWidth = zoneSize ? leastWidth(picture, zoneSize) : width
  const box = {
    width: width ? `${width}px` : undefined,
    minWidth: `${minWidth}px`,
    maxWidth: zoneSize ? '100%' : undefined,
    aspectRatio: width && height ? `${width} / ${height}` : undefined,
  }
  return html`
    ${scrollHint('picture', minWidth)}
    <div class="zoned-picture" style=${zoneSize ? `--zone-width: ${zoneSize.width}px; --zone-height: ${zoneSize.height}px` : nothing}>
      <div id="divImg">
        <img src=${pictureAddress(path, media)} alt="Picture of the question" draggable="false" style=${styleMap(box)} ${ref(keepPlaceOf)} />
        ${zones.map((zone, index) => html`<div class="zone" style="--x: ${zone.x}%; --y: ${zone.y}%">${drawZone(zone, index)}</div>`)}
      </div>
    </div>`
}
