import { html, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import { guardHistoryOnTouch } from '../shell/backKey'
import './viewer.css'

/** The device file to show. */
export interface ViewedFile {
  path: string
  /** Without folders, with its extension. */
  fileName: string
  file: Blob
}

/** The overlay in which a viewer draws. */
export interface ViewerOverlay {
  area: HTMLElement
  /** Container for the viewer's own buttons in the top bar. */
  tools: HTMLElement
  closed: AbortSignal
  close(): void
}

/** Opens the viewer overlay, and resolves when the teacher closes it with its button, Escape or the back key. */
export async function openViewer(title: string, play: (overlay: ViewerOverlay) => Promise<void>): Promise<void> {
  const dialog = document.createElement('dialog')
  dialog.className = 'viewer'
  dialog.setAttribute('aria-label', title)
  const close = () => dialog.close()
  render(
    html`<header>
        <button class="picture-button back" aria-label="Back" @click=${close}>${icon('back')}</button>
        <h1>${title}</h1>
        <div class="tools"></div>
      </header>
      <div class="area"></div>`,
    dialog,
  )
  guardHistoryOnTouch(dialog)
  document.body.append(dialog)
  dialog.showModal()

  const closing = new AbortController()
  const left = new Promise(resolve => dialog.addEventListener('close', resolve, { once: true }))
  const [tools, area] = dialog.querySelectorAll<HTMLElement>('.tools, .area')
  if (tools && area) void showBusy({ dialog, area }, play({ area, tools, closed: closing.signal, close }))
  await left
  closing.abort()
  dialog.remove()
}

/** Files that open faster show no ring. */
const RING_DELAY_MS = 500

async function showBusy({ dialog, area }: Record<'dialog' | 'area', HTMLElement>, work: Promise<void>): Promise<void> {
  dialog.dataset.state = 'busy'
  const timer = setTimeout(() => area.toggleAttribute('data-working', true), RING_DELAY_MS)
  await work
  clearTimeout(timer)
  area.toggleAttribute('data-working', false)
  dialog.dataset.state = 'ready'
}
