import { html, nothing, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import type { ViewedFile, ViewerOverlay } from './viewer'

/** Offers to share or save a file that the browser cannot show. */
export function offerOtherApps({ area, tools }: ViewerOverlay, { file, fileName }: ViewedFile, reason: string): void {
  const shared = { files: [new File([file], fileName, { type: file.type })] }
  // Browsers share some kinds of files only.
  const share = navigator.canShare?.(shared) ? () => navigator.share(shared).catch(() => {}) : undefined
  render(nothing, tools)
  render(
    html`<div class="other-apps">
      ${icon('document')}
      <h2>${fileName}</h2>
      <p>${reason}</p>
      ${share && html`<button class="main" @click=${share}>Open with another app</button>`}
      <button class=${share ? '' : 'main'} @click=${() => save(file, fileName)}>Save to this device</button>
    </div>`,
    area,
  )
}

function save(file: Blob, fileName: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = fileName
  link.click()
  // Revoked later, because the browser reads the file asynchronously.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
