import type { PageAddress } from '../base/pages'
import type { Services } from './services'

type ServiceName = keyof Services
type Operation = (args: never) => Promise<unknown>
type Actions<S extends ServiceName> = keyof Services[S] & string
type Args<S extends ServiceName, A extends Actions<S>> = Services[S][A] extends (args: infer P) => Promise<unknown> ? P : never
type Answer<S extends ServiceName, A extends Actions<S>> = Services[S][A] extends Operation ? Awaited<ReturnType<Services[S][A]>> : never

/** A screen's only access to the device. Exactly one of the two callbacks runs, unless the screen has been closed by then. */
export interface Bridge {
  exec<S extends ServiceName, A extends Actions<S>>(
    success: (answer: Answer<S, A>) => void,
    failure: (error: unknown) => void,
    service: S,
    action: A,
    args: Args<S, A>,
  ): void
}

/** A page that the device opens. */
export interface OpenedPage {
  address: PageAddress
  /** On a return, the place that the page had when it was left. */
  place?: string
}

interface Device {
  connect(screen: Window): Bridge
  /** Resolves with the page that this document is to show. A spare frame waits here until the next page change. */
  pageFor(screen: Window): Promise<OpenedPage>
}

declare global {
  interface Window {
    /** Set by the device on its own window; screens reach it through `window.parent`. */
    device?: Device
  }
}

let bridge: Bridge | undefined

function device(): Device {
  const found = window.device ?? window.parent.device
  if (!found) throw new Error('This page runs only inside the app.')
  return found
}

/** Tells the device that this document has started, and resolves with the page that it is to show. */
export const waitForPage = () => device().pageFor(window)

/** Calls a native operation. A failure rejects with an Error that carries the device's own text. */
export const native = <S extends ServiceName, A extends Actions<S>>(service: S, action: A, args: Args<S, A>) =>
  new Promise<Answer<S, A>>((resolve, reject) => {
    const fail = (error: unknown) => reject(error instanceof Error ? error : new Error(textOf(error)))
    bridge ??= device().connect(window)
    bridge.exec(resolve, fail, service, action, args)
  })

/** Extracts the message. Errors from the device's window are not instances of this window's `Error`. */
const textOf = (error: unknown) =>
  typeof error === 'object' && error !== null && 'message' in error ? String(error.message) : String(error)
