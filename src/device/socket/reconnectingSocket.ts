import type { ConnectionState } from '../../plugin/socket'

interface Listener {
  changed(state: ConnectionState): void
  received(text: string): void
  /** Whether the connection is also kept alive while the app is in the background. */
  isInUse(): boolean
}

export interface ReconnectingSocket {
  readonly state: ConnectionState
  /** Ends the pause between two attempts to connect. */
  retryNow(): void
  /** Returns whether the text was sent. */
  send(text: string): boolean
  /** Pings, and returns whether that ping was answered in time. Then the server has everything that was sent before. */
  confirm(): Promise<boolean>
  /** Tells the socket that a received message may answer a ping, and returns whether one was open. */
  pingAnswered(): boolean
  close(): void
}

const FIRST_RETRY_DELAY_MS = 1000
const MAX_RETRY_DELAY_MS = 30_000
/** Silence after which a ping is sent. Proxies and firewalls forget a connection that is silent for one or two minutes. */
const PING_AFTER_MS = 20_000
const REPLY_TIMEOUT_MS = 10_000

/**
 * Opens a WebSocket that reconnects with exponential backoff until it is closed. It counts as connected only after the
 * server's first message, since a network may accept a connection that leads nowhere.
 */
export function reconnectingSocket(
  address: () => string,
  pingMessage: string,
  { changed, received, isInUse }: Listener,
): ReconnectingSocket {
  let state: ConnectionState = 'Disconnected'
  let socket: WebSocket | undefined
  let retryDelay = FIRST_RETRY_DELAY_MS
  /** The single timer for whatever comes next: reply timeout, ping or retry. */
  let timer: ReturnType<typeof setTimeout> | undefined
  /** By the wall clock, since a sleeping phone may stop the others. */
  let lastMessageAt = 0
  const end = new AbortController()
  /** One entry for each unanswered ping. The server answers in order. */
  const openPings: ((isAnswered: boolean) => void)[] = []

  function schedule(act: () => void, milliseconds: number): void {
    clearTimeout(timer)
    timer = setTimeout(act, milliseconds)
  }

  function change(next: ConnectionState): void {
    if (next === state) return
    state = next
    changed(next)
  }

  function open(): void {
    dropSocket()
    const opened = new WebSocket(address())
    socket = opened
    opened.onmessage = ({ data }) => opened === socket && onMessage(String(data))
    opened.onclose = () => opened === socket && onLost()
    schedule(onLost, REPLY_TIMEOUT_MS)
    change('Connecting')
  }

  function onMessage(text: string): void {
    retryDelay = FIRST_RETRY_DELAY_MS
    lastMessageAt = Date.now()
    schedule(onSilence, PING_AFTER_MS)
    change('Connected')
    received(text)
  }

  function onSilence(): void {
    if (document.visibilityState === 'visible' || isInUse()) ping()
  }

  /** Checks the connection. A phone that goes out of range gets no close event. */
  function ping(report: (isAnswered: boolean) => void = () => {}): void {
    openPings.push(report)
    socket?.send(pingMessage)
    schedule(onLost, REPLY_TIMEOUT_MS)
  }

  function onLost(): void {
    dropSocket()
    schedule(open, retryDelay)
    retryDelay = Math.min(retryDelay * 2, MAX_RETRY_DELAY_MS)
    change('Disconnected')
  }

  /** Closes the socket and ignores its further events. A dead connection takes a minute to close. */
  function dropSocket(): void {
    const left = socket
    socket = undefined
    left?.close()
    for (const report of openPings.splice(0)) report(false)
  }

  /**
   * Resets the backoff and checks at once, when the network or the app comes back. A connection that has missed its pings has probably
   * been forgotten on the way, so it is replaced: the teacher may tap "Take Class" before a ping could fail.
   */
  function recheck(): void {
    if (document.visibilityState === 'hidden') return
    retryDelay = FIRST_RETRY_DELAY_MS
    const isAlive = Date.now() - lastMessageAt < PING_AFTER_MS + REPLY_TIMEOUT_MS
    if (state === 'Connected' && isAlive) ping()
    else {
      if (state === 'Connected') change('Disconnected')
      open()
    }
  }

  addEventListener('offline', onLost, { signal: end.signal })
  addEventListener('online', recheck, { signal: end.signal })
  document.addEventListener('visibilitychange', recheck, { signal: end.signal })
  open()

  return {
    get state() {
      return state
    },
    retryNow: () => state === 'Disconnected' && recheck(),
    send(text) {
      if (state !== 'Connected') return false
      socket?.send(text)
      return true
    },
    confirm: () =>
      new Promise(resolve => {
        if (state !== 'Connected') return resolve(false)
        ping(resolve)
        setTimeout(resolve, REPLY_TIMEOUT_MS, false)
      }),
    pingAnswered() {
      const report = openPings.shift()
      report?.(true)
      return report !== undefined
    },
    close() {
      end.abort()
      clearTimeout(timer)
      dropSocket()
      change('Disconnected')
    },
  }
}
