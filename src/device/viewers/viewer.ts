import { html, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import './viewer.css'

/** A file of the device that is to be shown. */
export interface Shown {
  path: string
  /** Of its last folder only, with its ending. */
  fileName: string
  file: Blob
}

/** What a viewer has to work with. */
export interface Stage {
  area: HTMLElement
  /** The place for its own buttons, in the bar. */
  tools: HTMLElement
  closed: AbortSignal
  close(): void
}

/** Lays a stage over the screen until the teacher leaves it: by its button, with Escape or with the phone's back key. */
export async function openStage(title: string, play: (stage: Stage) => Promise<void>): Promise<void> {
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
  document.body.append(dialog)
  dialog.showModal()

  const closing = new AbortController()
  // Some browsers leave the back key to the page.
  addEventListener('popstate', close, { signal: closing.signal })
  const left = new Promise(resolve => dialog.addEventListener('close', resolve, { once: true }))
  const [tools, area] = dialog.querySelectorAll<HTMLElement>('.tools, .area')
  if (tools && area) void showBusy(dialog, play({ area, tools, closed: closing.signal, close }))
  await left
  closing.abort()
  dialog.remove()
}

async function showBusy(dialog: HTMLElement, work: Promise<void>): Promise<void> {
  dialog.dataset.state = 'busy'
  await work
  dialog.dataset.state = 'ready'
}
