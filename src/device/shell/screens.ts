import type { PageAddress, PageName } from '../../base/pages'
import { delay } from '../../base/time/delay'
import type { OpenedPage } from '../../plugin/bridge'
import type { NativeCallbacks } from '../../plugin/callbacks'
import { showNotice } from './notice'
import { showInNewFrame, visibleFrame } from './screenFrames'

/** Caps the back stack; no real navigation gets this deep. */
const MAX_BACK_STACK = 50

const backStack: OpenedPage[] = []
let showing: OpenedPage | undefined
/** The earlier visit that the next `openScreen` returns to. */
let reopened: OpenedPage | undefined
let mustRestart = false
/** The visible page has another one opened in its place, and is about to be removed. */
let isLeaving = false

const nameOf = (address: PageAddress) => address.split('?')[0]

export const isShowing = (...pages: PageName[]) => pages.some(page => showing && nameOf(showing.address) === page)

/** Keeps the place on the visible page for a return to it. */
export function keepPlace(place: string): void {
  if (showing) showing.place = place
}

function show(page: OpenedPage): void {
  showing = page
  isLeaving = true
  // The page that asked is still on the call stack, and a removed frame has no storage.
  queueMicrotask(() => {
    isLeaving = false
    if (mustRestart) location.reload()
    else showInNewFrame(page)
  })
}

/** Starts the app again in place of the next page change, because nothing unsaved is open then. */
export function restartAtNextPage(): void {
  mustRestart = true
}

/** Opens a page at its top, unless `rewindBackStack` has announced a return to it. */
export function openScreen(address: PageAddress): void {
  // The header also leads to the previous page. This removes its entry, so that going back and forth adds none.
  if (backStack.at(-1)?.address === address) backStack.pop()
  // A second tap on the same link adds no entry to the back stack.
  else if (showing && showing.address !== address) backStack.push(showing)
  if (backStack.length > MAX_BACK_STACK) backStack.shift()
  show(reopened?.address === address ? reopened : { address })
  reopened = undefined
}

/**
 * Restores the back stack of the last visit to one of these pages, with whatever input, before that page is opened again, and
 * returns the page. If there was no visit, it is the first page. A page that reloads itself keeps its back stack.
 */
export function rewindBackStack(pages: readonly [PageAddress, ...PageAddress[]]): PageAddress {
  const visits = showing ? [...backStack, showing] : backStack
  const wanted = (visit?: OpenedPage) => pages.find(page => visit && nameOf(page) === nameOf(visit.address))
  const position = visits.findLastIndex(wanted)
  const address = wanted(visits[position])
  if (!address) return pages[0]
  reopened = { ...visits[position], address }
  backStack.length = position
  showing = reopened
  return address
}

/** Two taps on Back may wait for the same work, and then both arrive here before the page is gone. */
export function goBack(): void {
  if (isLeaving) return
  const previous = backStack.pop()
  if (previous) show(previous)
}

/** Calls a callback on the current page, if the page has it. */
export function callScreen<Name extends keyof NativeCallbacks>(name: Name, ...values: Parameters<NativeCallbacks[Name]>): void {
  const callback = visibleFrame()?.contentWindow?.[name] as ((...values: Parameters<NativeCallbacks[Name]>) => void) | undefined
  try {
    callback?.(...values)
  } catch (error) {
    // An error in the page must not stop the device's work.
    reportError(error)
  }
}

/** Like `callScreen`, but waits out a page change so that the call is not lost. */
export async function callScreenWhenReady<Name extends keyof NativeCallbacks>(
  name: Name,
  ...values: Parameters<NativeCallbacks[Name]>
): Promise<void> {
  const deadline = Date.now() + PAGE_CHANGE_TIMEOUT_MS
  while (isBetweenPages(name) && Date.now() < deadline) await delay(50)
  callScreen(name, ...values)
}

const PAGE_CHANGE_TIMEOUT_MS = 10_000

/** A started page defines every callback name, even those that it does not handle. */
function isBetweenPages(name: keyof NativeCallbacks): boolean {
  const page = visibleFrame()?.contentWindow
  return !!page && !(name in page)
}

/** Shows a goodbye notice, since a web page cannot close itself. */
export function closeApp(): void {
  showing = undefined
  showNotice({ title: 'See you soon', text: 'Everything you entered is kept on this device.', button: 'Open again' })
}
