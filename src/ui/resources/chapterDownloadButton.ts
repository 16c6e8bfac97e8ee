/*
 * Draws the picture button for downloading a chapter: a tap calls the caller's `download` without
 * arguments, and the `shaking` class is present only while `shakes` is true.
 */
import { html } from 'lit-html'
import { icon } from '../pictures/icons'
import './chapterDownloadButton.css'

export interface ChapterDownloadButton {
  download(): unknown
  /** Shakes the button once, to draw the eye to it. */
  shakes?: boolean
}

export const chapterDownloadButton = ({ download, shakes }: ChapterDownloadButton) => html`
  <button id="donwloadchapterContent" class="picture-button chapter-download ${shakes ? 'shaking' : ''}" aria-label="Download chapter"
    title="Download chapter" @click=${() => download()}>${icon('download')}</button>`
