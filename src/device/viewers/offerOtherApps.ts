import { html, nothing, render } from 'lit-html'
import { icon } from '../../ui/pictures/icons'
import type { ViewedFile, ViewerOverlay } from './viewer'

/** Thrown by a viewer whose file is sound but needs another app. The message tells the teacher why. */
export class OtherAppNeeded extends Error {
  override name = 'OtherAppNeeded'
}

/** Offers to share or save a file that the browser cannot show, or only in part. */
export function offerOtherApps({ area, tools }: ViewerOverlay, { file, fileName }: ViewedFile, reason: string, part?: Element): void {
  const shared = { files: [new File([file], fileName, { type: file.type })] }
  // Browsers share some kinds of files only.
  const share = navigator.canShare?.(shared) ? () => navigator.share(shared).catch(() => {}) : undefined
  render(nothing, tools)
  render(
    html`<div class="other-apps">
      ${icon('document')}
      <h2>${fileName}</h2>
      <p>${reason}</p>
      ${part}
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
