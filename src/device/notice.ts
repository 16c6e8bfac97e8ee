import { html, render } from 'lit-html'

/** Takes the place of the app where it cannot run, and says why. */
export function showNotice(error: unknown): void {
  const message = error instanceof Error ? error.message : String(error)
  render(
    html`<main class="notice">
      <h1>The app cannot start</h1>
      <p>${message}</p>
      <button class="main" @click=${() => location.reload()}>Try again</button>
    </main>`,
    document.body,
  )
}
