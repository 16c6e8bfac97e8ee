/*
 * Draws a title and a close control above the content, so the page can be left in every state.
 * Text as `content` names a placeholder; anything else is the frame itself, which is inserted as
 * it is.
 */
import { html } from 'lit-html'
import { closeButton } from '../../../ui/layout/wayOut'
import { icon } from '../../../ui/pictures/icons'
import './ScoPlayerLoader.css'

export interface Player {
  title: string
  content: HTMLIFrameElement | 'loading' | 'missing'
  close(): unknown
}

export const playerView = ({ title, content, close }: Player) => html`
  <div class="book-player">
    <header>
      <h1>${title}</h1>
      ${closeButton(close)}
    </header>
    <div id="serverData">${typeof content === 'string' ? placeholders[content] : content}</div>
  </div>`

/**
 * The keys are the texts that `Player.content` allows.
 */
const placeholders = {
  loading: html`<div class="book-loading" role="progressbar" aria-label="Loading"></div>`,
  missing: html`
    <div class="empty-state">
      ${icon('book')}
      <h2>Content Error</h2>
      <p>Encountered problem with content please contact administrator..</p>
    </div>`,
}
