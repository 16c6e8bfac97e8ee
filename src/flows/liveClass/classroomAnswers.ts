// The classroom's answers carry no request id, so questions are asked one at a time.
import type { SocketMessage } from '../../plugin/callbacks'

const ANSWER_TIMEOUT_MS = 10_000

let queue: Promise<unknown> = Promise.resolve()
let awaited: { action: string; resolve(value: unknown): void; reject(error: Error): void } | undefined

/** Runs `send` once all earlier questions have ended, and returns the value of the answer. Rejects after 10 seconds. */
export function askClassroom(action: 'activeUsers' | 'RegistrationStatus', send: () => Promise<void>): Promise<unknown> {
  let timer: ReturnType<typeof setTimeout>
  const ask = () =>
    new Promise((resolve, reject) => {
      awaited = { action, resolve, reject }
      timer = setTimeout(reject, ANSWER_TIMEOUT_MS, new Error(`No answer to ${action}`))
      send().catch(reject)
    }).finally(() => {
      clearTimeout(timer)
      awaited = undefined
    })
  const answer = queue.then(ask)
  queue = answer.catch(() => {})
  return answer
}

export function takeAnswer({ action, value }: SocketMessage): void {
  if (awaited?.action === action) awaited.resolve(value)
}

/** Fails the open question, whose answer cannot arrive on a new connection. */
export const abandonQuestion = () => awaited?.reject(new Error('The connection is lost'))
