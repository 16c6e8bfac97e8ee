import { html, nothing, type TemplateResult } from 'lit-html'
import { type IconName, icon } from '../pictures/icons'
import { type CardDownload, type DownloadLabel, downloadLabel } from './downloadLabel'
import { type ResourceIconName, resourceIcon } from './resourceIcons'
import './resourceCard.css'

export interface ResourceCard {
  title: string
  /** A small line above the title. */
  caption?: string
  icon?: ResourceIconName
  /** A cover or thumbnail. It takes the place of the icon, which shrinks to a badge on its corner. */
  picture?: TemplateResult
  /** Leave it out for what shows no download state, such as links. */
  download?: CardDownload
  status?: { label: string; tone: Tone }
  /** Lines below the title: dates, marks. */
  details?: readonly string[]
  /** Reading progress, with its text. */
  progress?: { percent: number; label: string }
  /** The tap on the card, in every download state: the caller opens, downloads or cancels. */
  open?(): unknown
  /** Icon buttons beside the title. */
  actions?: readonly CardAction[]
  /** Labelled buttons at the foot. */
  buttons?: readonly CardAction[]
}

type Tone = 'neutral' | 'good' | 'waiting' | 'ongoing' | 'warning' | 'bad'

export interface CardAction {
  label: string
  icon: IconName
  /** Without it the control is disabled. */
  run?(): unknown
}

/** Cards as rows, in several columns where there is room. */
export const cardList = (cards: readonly ResourceCard[]) => html`<ul class="resource-cards rows">${cards.map(resourceCard)}</ul>`

/** Upright cards with their pictures on top, for books. */
export const cardShelf = (cards: readonly ResourceCard[]) => html`<ul class="resource-cards shelf">${cards.map(resourceCard)}</ul>`

function resourceCard(card: ResourceCard) {
  const { download, open, actions = [], buttons = [] } = card
  const content = cardContent(card, download && downloadLabel(download))
  return html`
    <li class="resource-card" data-download=${download?.state ?? nothing}>
      ${open ? html`<button class="body" @click=${() => open()}>${content}</button>` : html`<div class="body">${content}</div>`}
      ${actions.length ? html`<div class="actions">${actions.map(action => iconButton(action, card.title))}</div>` : nothing}
      ${buttons.length ? html`<div class="buttons">${buttons.map(button => labelledButton(button, card.title))}</div>` : nothing}
    </li>`
}

const cardContent = (card: ResourceCard, transfer: DownloadLabel | undefined) => html`
  ${artwork(card)}
  <span class="text">
    ${card.caption ? html`<span class="caption">${card.caption}</span>` : nothing}
    <span class="title">${card.title}</span>
    ${card.status ? html`<span class="status" data-tone=${card.status.tone}>${card.status.label}</span>` : nothing}
    ${card.details?.map(line => html`<span class="detail">${line}</span>`)}
    ${card.progress ? progressBar(card.progress) : nothing}
    ${transfer ? transferLine(transfer) : nothing}
  </span>`

const artwork = ({ picture, icon: name }: ResourceCard) =>
  picture || name
    ? html`<span class="artwork">${picture ? html`<span class="picture">${picture}</span>` : nothing}${name ? resourceIcon(name) : nothing}</span>`
    : nothing

const progressBar = ({ percent, label }: NonNullable<ResourceCard['progress']>) =>
  html`<span class="progress"><progress max="100" value=${percent} aria-hidden="true"></progress>${label}</span>`

const transferLine = ({ text, icon: name, isRunning, hint }: DownloadLabel) => html`
  <span class="transfer ${isRunning ? 'running' : ''}">
    <span class="sign" role=${hint ? 'img' : nothing} aria-label=${hint ?? nothing}>${icon(name)}</span>${text}
  </span>`

/** A screen reader adds the title of the card, since all cards have the same buttons. */
export const iconButton = ({ label, icon: name, run }: CardAction, title: string) =>
  html`<button class="picture-button" aria-label=${label} aria-description=${title} title=${label} ?disabled=${!run} @click=${() => run?.()}>${icon(name)}</button>`

const labelledButton = ({ label, icon: name, run }: CardAction, title: string) =>
  html`<button aria-description=${title} ?disabled=${!run} @click=${() => run?.()}>${icon(name)}${label}</button>`
