import { render, type TemplateResult } from 'lit-html'
import { clientTheme, storeConfiguration } from '../base/configuration'
import type { PageName, Pages } from '../base/pages'
import { prepareTables } from '../database/tables'
import { type NativeCallbacks, nativeCallbackNames } from '../plugin/callbacks'
import { busy } from './busy'
import { tellUnexpectedFailures } from './failures'
import { fetchServerTimeWhenDeviceInBackground } from './serverClock'

/** What shared code and the device may call on a page. */
export interface PageHandlers extends NativeCallbacks {}

interface Page<Name extends PageName> {
  /** What shows at once, before the device is ready. */
  view?: () => TemplateResult
  /** What the page does once the device and its database are ready, with what it was opened with. */
  ready?: (input: Pages[Name]) => Promise<void>
  /** The page's own versions of what shared code or the device calls. */
  on?: Partial<PageHandlers>
}

let handlers: Partial<PageHandlers> = {}

/** Declares a page. Its module does so once, when the page opens; everything begins when the whole module has run. */
export const page = <Name extends PageName>(name: Name, definition: Page<Name>) => queueMicrotask(() => open(name, definition))

function open<Name extends PageName>(name: Name, { view, ready, on }: Page<Name>): void {
  handlers = { fetchServerTimeWhenDeviceInBackground, ...on }
  document.documentElement.dataset.page = name
  document.documentElement.dataset.theme = clientTheme
  storeConfiguration()
  tellUnexpectedFailures()
  listenToDevice()
  if (view) draw(view())
  const input = Object.fromEntries(new URLSearchParams(location.search)) as Pages[Name]
  void busy(async () => {
    await prepareTables()
    void fetchServerTimeWhenDeviceInBackground()
    await ready?.(input)
  })
}

export const draw = (content: TemplateResult) => render(content, document.body)

/** The page's own version of a shared function, where it has one. */
export const pageHandler = <Name extends keyof PageHandlers>(name: Name): PageHandlers[Name] | undefined => handlers[name]

/** The device calls by global name, and a name that a page does not know is let pass. */
function listenToDevice(): void {
  for (const name of nativeCallbackNames) Object.assign(window, { [name]: handlers[name] })
}
