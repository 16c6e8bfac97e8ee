import { html, render } from 'lit-html'

interface Notice {
  title: string
  text: string
  button: string
}

/** Takes the place of the app, where it cannot run or is not to. */
export function showNotice({ title, text, button }: Notice): void {
  document.querySelector('iframe')?.remove()
  render(
    html`<main class="notice">
      <h1>${title}</h1>
      <p>${text}</p>
      <button class="main" @click=${() => location.reload()}>${button}</button>
    </main>`,
    document.body,
  )
}

export const tellWhyNotStarted = (error: unknown) =>
  showNotice({ title: 'The app cannot start', text: error instanceof Error ? error.message : String(error), button: 'Try again' })
