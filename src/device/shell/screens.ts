import type { PageAddress } from '../../base/pages'
import type { NativeCallbacks } from '../../plugin/callbacks'
import { showNotice } from './notice'
import { showInNewFrame, visibleFrame } from './screenFrames'

/** Far more than any way back in the app. */
const LONGEST_WAY_BACK = 50

const wayBack: PageAddress[] = []
let showing: PageAddress | undefined

function show(page: PageAddress): void {
  showing = page
  // The page that asked is still on the call stack, and a removed frame has no storage.
  queueMicrotask(() => showInNewFrame(page))
}

export function openScreen(page: PageAddress): void {
  // A second tap on the same link is no further step.
  if (showing && showing !== page) wayBack.push(showing)
  if (wayBack.length > LONGEST_WAY_BACK) wayBack.shift()
  show(page)
}

export function goBack(): void {
  const previous = wayBack.pop()
  if (previous) show(previous)
}

/** Reports to the page that shows; one that does not know the name lets it pass. */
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
  const patienceEnds = Date.now() + LONGEST_PAGE_CHANGE
  while (isBetweenPages(name) && Date.now() < patienceEnds) await new Promise(resolve => setTimeout(resolve, 50))
  callScreen(name, ...values)
}

const LONGEST_PAGE_CHANGE = 10_000

/** A page that has begun knows every name, also those that it lets pass. */
function isBetweenPages(name: keyof NativeCallbacks): boolean {
  const page = visibleFrame()?.contentWindow
  return !!page && !(name in page)
}

/** Shows a goodbye notice, since a web page cannot close itself. */
export function closeApp(): void {
  showing = undefined
  showNotice({ title: 'See you soon', text: 'Everything you entered is kept on this device.', button: 'Open again' })
}
