import { native } from './bridge'

/** Every request but the first has three arguments, of which the last is always empty. */
type Request<First = '', Second = ''> = [first: First, second: Second, options: Record<never, never>]

/** The store for what packaged content tracks. */
interface JCommunicatorPlugin {
  /** Selects the book that the following requests refer to, and returns its title. Fails for an unknown book. */
  initResourceParams(args: [userID: string | undefined, scheduleUserID: string | undefined, assetID: string | undefined]): Promise<string>
  /** Returns the `SavedRecord` as JSON, or "" if there is none. */
  loadUserTrackData(args: Request): Promise<string>
  init(args: Request): Promise<void>
  getSco(args: Request<string>): Promise<string>
  setSco(args: Request<string, string>): Promise<void>
  setScoAsComplete(args: Request<number, string>): Promise<void>
  commit(args: Request<string>): Promise<void>
  finish(args: Request): Promise<void>
  /** Ends the run. Resolves once its values are stored; the upload continues. */
  insertSessionData(args: Request): Promise<void>
  onBack(args: Request): Promise<void>
  log(args: Request<'', string>): Promise<void>
}

declare module './services' {
  interface Services {
    JCommunicatorPlugin: JCommunicatorPlugin
  }
}

export function trace(text: string): void {
  native('JCommunicatorPlugin', 'log', ['', text, {}]).catch(({ message }: Error) => console.error(`Error: ${message}`))
}

export const traceFailure = ({ message }: Error) => trace(`Error: ${message}`)

export const initResourceParams = (userID?: string, scheduleUserID?: string, assetID?: string) =>
  native('JCommunicatorPlugin', 'initResourceParams', [userID, scheduleUserID, assetID])

/** The requests that never reject: a failure is only traced, since the content cannot be told of it. */
export const tracking = {
  loadUserTrackData: () => native('JCommunicatorPlugin', 'loadUserTrackData', ['', '', {}]).catch(traceFailure),
  init: () => native('JCommunicatorPlugin', 'init', ['', '', {}]).catch(traceFailure),
  getSco: (element: string) => native('JCommunicatorPlugin', 'getSco', [element, '', {}]).then(trace, traceFailure),
  setSco: (element: string, value: string) => native('JCommunicatorPlugin', 'setSco', [element, value, {}]).catch(traceFailure),
  setScoAsComplete: (position: number, status: string) =>
    native('JCommunicatorPlugin', 'setScoAsComplete', [position, status, {}]).catch(traceFailure),
  commit: (argument: string) => native('JCommunicatorPlugin', 'commit', [argument, '', {}]).catch(traceFailure),
  finish: () => native('JCommunicatorPlugin', 'finish', ['', '', {}]).catch(traceFailure),
  insertSessionData: () => native('JCommunicatorPlugin', 'insertSessionData', ['', '', {}]).catch(traceFailure),
  onBack: () => native('JCommunicatorPlugin', 'onBack', ['', '', {}]).catch(traceFailure),
}
