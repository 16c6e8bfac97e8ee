/*
 * Draws the pictures and other files of a page, as a list of entries, as tiles or as a gallery.
 * Pictures are shown in place, while other files get a button or thumbnail that opens them through
 * `PackFiles`. Only the gallery keeps state: the node that it draws into again after each tap.
 */
import { html, nothing, render } from 'lit-html'
import { ref } from 'lit-html/directives/ref.js'
import { keepPlaceOf } from '../markup/latePictures'
import { withOwnNodes } from '../markup/ownNodes'
import { htmlDecode } from '../markup/sanitiser'
import { icon } from '../pictures/icons'
import type { MediaFile, PackFiles } from './pack'
import './packMedia.css'

const ICONS = { image: 'eye', audio: 'music', video: 'film', download: 'document' } as const
const DEFAULT_PICTURE_SIZE = 400

/** The entries of a resource, one below the other. Their names may hold markup. */
export const resourceEntries = (entries: readonly MediaFile[], files: PackFiles) =>
  entries.map(entry => mediaEntry({ ...entry, width: entry.width ?? DEFAULT_PICTURE_SIZE, name: htmlDecode(entry.name) }, files))

export const tiles = (entries: readonly MediaFile[], files: PackFiles) =>
  html`<div class="pack-tiles">${entries.map(entry => mediaEntry(entry, files))}</div>`

const mediaEntry = (entry: MediaFile, files: PackFiles) =>
  entry.type === 'image'
    ? html`<figure>${picture(entry, files)}<figcaption>${entry.name}</figcaption></figure>`
    : html`<button class="pack-file" @click=${() => files.open(entry.url, entry.type)}>${icon(ICONS[entry.type])}${entry.name}</button>`

/**
 * An image without an address gets no `src` at all, but keeps its alternative text. Sizes that the
 * pack leaves out are left out here too.
 */
const picture = ({ url, name, width, height }: MediaFile, files: PackFiles) =>
  html`<img src=${files.addressOf(url) || nothing} alt=${name} width=${width ?? nothing} height=${height ?? nothing} ${ref(keepPlaceOf)}>`

const pictureOrIcon = (entry: MediaFile, files: PackFiles) => (entry.type === 'image' ? picture(entry, files) : icon(ICONS[entry.type]))

/** Thumbnails below a preview area. A tap enlarges a picture, and opens any other file in its viewer. */
export const gallery = withOwnNodes((entries: readonly MediaFile[], files: PackFiles) => {
  // Every call of `show` renders into this same node, so lit-html updates the parts that changed
  // and keeps the buttons in place.
  const node = document.createElement('div')
  node.className = 'pack-gallery'

  function enlargeObject(entry: MediaFile): unknown {
    show(entry)
    // The preview has changed by now for every type. A picture needs nothing more, so `open` is
    // called just for the others, whose preview is only an icon.
    return entry.type === 'image' || files.open(entry.url, entry.type)
  }

  function show(chosen?: MediaFile): void {
    // The pressed thumbnail is found by object identity, so two entries with equal contents are
    // not both marked.
    const thumbnail = (entry: MediaFile) =>
      html`<button aria-label=${entry.name} aria-pressed=${entry === chosen} @click=${() => enlargeObject(entry)}>${pictureOrIcon(entry, files)}</button>`
    const name = chosen?.name ?? ''
    render(
      html`
        <figure>
          <div class="preview">${chosen ? pictureOrIcon(chosen, files) : icon('eye')}</div>
          <figcaption>${name.length > 20 ? `${name.slice(0, 25)}...` : name}</figcaption>
        </figure>
        <div class="thumbnails">${entries.map(thumbnail)}</div>`,
      node,
    )
  }

  // Fills the node before it is handed over. With nothing chosen, the preview holds an eye icon
  // and no caption.
  show()
  return { node }
})
