import { html, render } from 'lit-html'
import type { NativeCallbacks } from '../plugin/callbacks'

/** Far more than any way back in the app. */
const LONGEST_WAY_BACK = 50

const wayBack: string[] = []
let showing: string | undefined

const frame = () => document.querySelector('iframe')

/** Puts a page in place of the one that shows. The browser's history must not know of it: its back key would mix up the frame. */
function show(page: string): void {
  showing = page
  const [name = '', query = ''] = page.split('?')
  const address = new URL(`page.html?${new URLSearchParams({ page: name })}${query && `&${query}`}`, document.baseURI)
  frame()?.contentWindow?.location.replace(address.href)
}

export function openScreen(page: string): void {
  if (showing) wayBack.push(showing)
  if (wayBack.length > LONGEST_WAY_BACK) wayBack.shift()
  show(page)
}

export function goBack(): void {
  const previous = wayBack.pop()
  if (previous) show(previous)
}

/** Reports to the page that shows; one that does not know the name lets it pass. */
export function callScreen<Name extends keyof NativeCallbacks>(name: Name, ...values: Parameters<NativeCallbacks[Name]>): void {
  const callback = frame()?.contentWindow?.[name] as ((...values: Parameters<NativeCallbacks[Name]>) => void) | undefined
  callback?.(...values)
}

/** No page of a browser can close itself for good. */
export function closeApp(): void {
  showing = undefined
  render(
    html`<main class="notice">
      <h1>See you soon</h1>
      <p>Everything you entered is kept on this device.</p>
      <button class="main" @click=${() => location.reload()}>Open again</button>
    </main>`,
    document.body,
  )
}
