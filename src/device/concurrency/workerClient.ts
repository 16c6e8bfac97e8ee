import type { Failure, Outcome } from '../../base/sql/databaseAnswer'

/** Says why a worker failed. Browsers give no reason when its script did not arrive. */
export const crashReason = ({ message }: Partial<ErrorEvent>) => message ?? 'Please check your connection.'

/** Returns a request function for a worker that replies in request order. After a worker error, all pending and later requests fail. */
export function workerClient(worker: Worker, crashMessage: string) {
  const waiting: ((outcome: Outcome<never>) => void)[] = []
  let crash: { failure: Failure } | undefined

  worker.onmessage = ({ data }) => waiting.shift()?.(data)
  worker.onerror = event => {
    crash = { failure: { message: `${crashMessage} ${crashReason(event)}` } }
    for (const answer of waiting.splice(0)) answer(crash)
  }

  return <Answer>(request: unknown) =>
    new Promise<Outcome<Answer>>(resolve => {
      if (crash) return resolve(crash)
      waiting.push(resolve)
      worker.postMessage(request)
    })
}
