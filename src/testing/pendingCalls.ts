import { connect } from '../device/shell/bridge'
import type { Bridge } from '../plugin/bridge'

/** A call that gets no answer for this long is one that its test holds up on purpose. */
const STALLED_MS = 3000

/** Taken before a test can install fake timers. */
const setRealTimeout = window.setTimeout.bind(window)
const wait = (milliseconds: number) => new Promise<void>(resolve => setRealTimeout(resolve, milliseconds))

const pending = new Set<Promise<unknown>>()

/** The device's bridge, which also keeps track of the calls that have no answer yet. */
export function trackingBridge(screen: Window): Bridge {
  const bridge = connect(screen)
  return {
    exec(success, failure, service, action, args) {
      const call: Promise<unknown> = new Promise<Parameters<typeof success>[0]>((resolve, reject) =>
        bridge.exec(resolve, reject, service, action, args),
      )
        .then(success, failure)
        .then(() => pending.delete(call))
      pending.add(call)
    },
  }
}

/**
 * Lets a page's background work run to its end. In the app that work ends with the page's frame. Here all tests of a file share
 * one document, where it would go on to open dialogs and write keys during the next test.
 */
export async function finishPendingCalls(): Promise<void> {
  await wait(0)
  while (pending.size > 0) {
    const hasStalled = await Promise.race([Promise.race(pending).then(() => false), wait(STALLED_MS).then(() => true)])
    if (hasStalled) pending.clear()
    await wait(0)
  }
}
