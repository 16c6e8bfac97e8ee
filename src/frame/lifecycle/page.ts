import { render, type TemplateResult } from 'lit-html'
import type { PageName, Pages } from '../../base/pages'
import { clientTheme, isLiveClassOn, storeConfiguration } from '../../base/settings/configuration'
import { prepareTables } from '../../database/tables'
import { type NativeCallbacks, nativeCallbackNames } from '../../plugin/callbacks'
import { GetSocketServerConnectionStatus } from '../../plugin/socket'
import { notice } from '../../ui/notices/notice'
import { fetchServerTimeWhenDeviceInBackground } from '../clock/serverClock'
import { refreshHeader, showHeader } from '../header/header'
import type { Header } from '../header/headerOptions'
import { currentPage } from '../navigation/currentPage'
import { busy } from './busy'
import { toastUnexpectedFailures } from './failures'

/** What shared code and the device may call on a page. */
export interface PageHandlers extends NativeCallbacks {}

interface Page<Name extends PageName> {
  /** The bar with the way home, notifications and profile, and the slide menu. Start and sign-in have none. */
  header?: Header
  /** What shows at once, before the device is ready. */
  view?: () => TemplateResult
  /** What the page does once the device and its database are ready, with what it was opened with. */
  ready?: (input: Pages[Name]) => Promise<void>
  /** The page's own versions of what shared code or the device calls. */
  on?: Partial<PageHandlers>
}

let handlers: Partial<PageHandlers> = { fetchServerTimeWhenDeviceInBackground }

/** What every page does when the device reports, unless the page has a version of its own. */
export function setDefaultHandlers(shared: Partial<PageHandlers>): void {
  handlers = { ...handlers, ...shared }
}

/** Declares a page. Its module does so once, when the page opens; everything begins when the whole module has run. */
export const page = <Name extends PageName>(name: Name, definition: Page<Name>) => queueMicrotask(() => open(name, definition))

function open<Name extends PageName>(name: Name, { header, view, ready, on }: Page<Name>): void {
  handlers = { ...handlers, ...on }
  document.documentElement.dataset.page = name
  document.documentElement.dataset.theme = clientTheme
  storeConfiguration()
  toastUnexpectedFailures()
  listenToDevice()
  if (header) showHeader(header)
  if (view) draw(view())
  void busy(async () => {
    await Promise.all([prepareTables().catch(offerAnotherTry), isLiveClassOn() && learnConnectionStatus()])
    void fetchServerTimeWhenDeviceInBackground()
    const work = ready?.(currentPage().input as Pages[Name])
    // After the page's first question: the database answers one after the other.
    if (header) void refreshHeader()
    await work
  })
}

/** Without its tables no page can go on, and what it shows already would let the teacher wait for ever. */
function offerAnotherTry(failure: unknown): never {
  draw(
    notice({
      title: 'Your data could not be opened',
      text: 'Please check that this device has room left.',
      actions: { 'Try again': () => location.reload() },
    }),
  )
  throw failure
}

/** Pages decide by it whether a class can begin. */
const learnConnectionStatus = () =>
  GetSocketServerConnectionStatus().then(
    state => handlers.onConnectionStatusReceived?.(state),
    () => {},
  )

/** Shows the page's content, in place of what it showed before. */
export const draw = (content: TemplateResult) => render(content, mainPage())

/** The part of a page that waits while the page is busy. The header stays usable. */
const mainPage = () => document.getElementById('mainpage') ?? document.body

/** The device calls by global name, and a name that a page does not know is let pass. */
function listenToDevice(): void {
  for (const name of nativeCallbackNames) Object.assign(window, { [name]: handlers[name] })
}
