import type { ConnectionState } from '../../plugin/socket'

interface Listener {
  changed(state: ConnectionState): void
  received(text: string): void
}

export interface ReconnectingSocket {
  readonly state: ConnectionState
  /** Answers whether the text is on its way. */
  send(text: string): boolean
  close(): void
}

const FIRST_PAUSE = 1000
const LONGEST_PAUSE = 30_000
/** After so long without a word, the other side is asked for a sign of life. */
const QUIET_TIME = 20_000
const LONGEST_WAIT = 10_000

/**
 * Connects, and connects again whenever the connection is lost, until it is closed. Whoever answers has to speak first:
 * a network may open a connection that leads nowhere.
 */
export function reconnectingSocket(address: () => string, signOfLife: string, { changed, received }: Listener): ReconnectingSocket {
  let state: ConnectionState = 'Disconnected'
  let socket: WebSocket | undefined
  let pause = FIRST_PAUSE
  /** There is always one thing to wait for: an answer, a word, or the next attempt. */
  let patience: ReturnType<typeof setTimeout> | undefined
  const end = new AbortController()

  function waitThen(act: () => void, milliseconds: number): void {
    clearTimeout(patience)
    patience = setTimeout(act, milliseconds)
  }

  function change(next: ConnectionState): void {
    if (next === state) return
    state = next
    changed(next)
  }

  function open(): void {
    leave()
    const opened = new WebSocket(address())
    socket = opened
    opened.onmessage = ({ data }) => opened === socket && hear(String(data))
    opened.onclose = () => opened === socket && lose()
    waitThen(lose, LONGEST_WAIT)
    change('Connecting')
  }

  function hear(text: string): void {
    pause = FIRST_PAUSE
    waitThen(askForSignOfLife, QUIET_TIME)
    change('Connected')
    received(text)
  }

  /** A phone that leaves the range of its network does not notice that by itself. */
  function askForSignOfLife(): void {
    socket?.send(signOfLife)
    waitThen(lose, LONGEST_WAIT)
  }

  function lose(): void {
    leave()
    waitThen(open, pause)
    pause = Math.min(pause * 2, LONGEST_PAUSE)
    change('Disconnected')
  }

  /** A connection to nowhere takes a minute to close, and nobody listens to it meanwhile. */
  function leave(): void {
    const left = socket
    socket = undefined
    left?.close()
  }

  /** What failed before says nothing about a network that has just come back. */
  function lookAgain(): void {
    if (document.visibilityState === 'hidden') return
    pause = FIRST_PAUSE
    if (state === 'Connected') askForSignOfLife()
    else open()
  }

  addEventListener('offline', lose, { signal: end.signal })
  addEventListener('online', lookAgain, { signal: end.signal })
  document.addEventListener('visibilitychange', lookAgain, { signal: end.signal })
  open()

  return {
    get state() {
      return state
    },
    send(text) {
      if (state !== 'Connected') return false
      socket?.send(text)
      return true
    },
    close() {
      end.abort()
      clearTimeout(patience)
      leave()
      change('Disconnected')
    },
  }
}
