import type { Failure, Outcome } from '../../base/sql/databaseAnswer'

/** Asks a worker that answers in the order of the questions. Once it is broken, so is every answer. */
export function workerClient(worker: Worker, broken: string) {
  const waiting: ((outcome: Outcome<never>) => void)[] = []
  let end: { failure: Failure } | undefined

  worker.onmessage = ({ data }) => waiting.shift()?.(data)
  worker.onerror = ({ message }) => {
    end = { failure: { message: `${broken} ${message ?? ''}` } }
    for (const answer of waiting.splice(0)) answer(end)
  }

  return <Answer>(question: unknown) =>
    new Promise<Outcome<Answer>>(resolve => {
      if (end) return resolve(end)
      waiting.push(resolve)
      worker.postMessage(question)
    })
}
