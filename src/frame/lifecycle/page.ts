import { render, type TemplateResult } from 'lit-html'
import type { PageName, Pages } from '../../base/pages'
import { clientTheme, isLiveClassOn, storeConfiguration } from '../../base/settings/configuration'
import { store } from '../../base/store/store'
import { prepareTables } from '../../database/tables'
import { type NativeCallbacks, nativeCallbackNames } from '../../plugin/callbacks'
import { GetSocketServerConnectionStatus } from '../../plugin/socket'
import { awaitSize, sizesKnown } from '../../ui/markup/latePictures'
import { notice } from '../../ui/notices/notice'
import { fetchServerTimeWhenDeviceInBackground } from '../clock/serverClock'
import { refreshHeader, showHeader } from '../header/header'
import type { Header } from '../header/headerOptions'
import { currentPage } from '../navigation/currentPage'
import { blockWhileBusy, busy, leaveWait } from './busy'
import { toastUnexpectedFailures } from './failures'

/** What shared code and the device may call on a page. */
export interface PageHandlers extends NativeCallbacks {}

interface Page<Name extends PageName> {
  /** Options for the header and slide menu. Without them, the page has neither. */
  header?: Header
  /** Rendered immediately, before the database is ready. */
  view?: () => TemplateResult
  /** Runs with the page's input once the database is ready. */
  ready?: (input: Pages[Name]) => Promise<void>
  /** The page's handlers for device callbacks; they override the defaults. */
  on?: Partial<PageHandlers>
}

let handlers: Partial<PageHandlers> = { fetchServerTimeWhenDeviceInBackground, onBackKey: leaveWait }

/** Registers handlers that apply on every page unless the page overrides them. */
export function setDefaultHandlers(shared: Partial<PageHandlers>): void {
  handlers = { ...handlers, ...shared }
}

/** The current page's handlers, for shared code that calls them. */
export const pageHandlers = () => handlers

/** Declares a page. Call it once in the page's module; the page starts after the whole module has been evaluated. */
export const page = <Name extends PageName>(name: Name, definition: Page<Name>) => queueMicrotask(() => open(name, definition))

function open<Name extends PageName>(name: Name, { header, view, ready, on }: Page<Name>): void {
  handlers = { ...handlers, ...on }
  document.documentElement.dataset.page = currentPage().name
  document.documentElement.dataset.theme = clientTheme
  storeConfiguration()
  toastUnexpectedFailures()
  listenToDevice()
  document.fonts.onloading = waitForFont
  if (header) showHeader(header)
  if (view) draw(view())
  void busy(async () => {
    if (needsSchemaCheck(name)) await prepareTables().catch(showDatabaseFailure)
    // A second tab gets no database and ends here. It must not store its own state over that of the first one.
    if (isLiveClassOn()) await reportConnectionStatus()
    void fetchServerTimeWhenDeviceInBackground()
    const work = ready?.(currentPage().input as Pages[Name])
    // Queued after the page's first query, because the database runs queries in order.
    if (header) void refreshHeader()
    await work
  })
}

/** Every launch begins on the start page. Once that has completed the schema, later pages save the round trip. */
const needsSchemaCheck = (name: PageName) => name === 'splash' || !store.has('isTablesCreated')

/** Replaces the page with an error notice and rethrows. No page can work without its tables. */
function showDatabaseFailure(failure: unknown): never {
  draw(
    notice({
      title: 'Your data could not be opened',
      text: 'Please check that this device has room left.',
      actions: { 'Try again': () => location.reload() },
    }),
  )
  throw failure
}

/** Hindi, Kannada and formulas take another height when their font arrives. Who types the first such letter goes on typing. */
function waitForFont(): void {
  if (!document.activeElement?.matches('input, textarea')) void busy(() => awaitSize(document.fonts.ready))
}

/** Passes the socket's state to the page, which needs it to decide whether a live class can start. */
const reportConnectionStatus = () =>
  GetSocketServerConnectionStatus().then(
    state => handlers.onConnectionStatusReceived?.(state),
    () => {},
  )

/** Renders the page's content, replacing the previous content. Blocks it until nothing in it moves any more. */
export function draw(content: TemplateResult): void {
  render(content, mainPage())
  blockWhileBusy()
  const stillness = sizesKnown()
  if (stillness) void busy(() => stillness)
}

/** The part of the page that `busy` blocks. The header is outside it. */
const mainPage = () => document.getElementById('mainpage') ?? document.body

/** Exposes the handlers as globals, which the device calls by name. Unhandled names are set to undefined. */
function listenToDevice(): void {
  for (const name of nativeCallbackNames) Object.assign(window, { [name]: handlers[name] })
}
