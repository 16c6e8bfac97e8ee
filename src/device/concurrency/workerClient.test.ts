/*
 * Runs a real worker from an inline script that echoes each message but throws on 'crash', to
 * check that one worker error becomes a failure outcome for pending and later requests alike.
 */
import { expect, onTestFinished, test } from 'vitest'
import { workerClient } from './workerClient'

test('after a crash of the worker, waiting and later requests fail instead of hanging', async () => {
  const script = `onmessage = ({ data }) => { if (data === 'crash') throw new Error('Out of memory'); postMessage({ value: data }) }`
  const worker = new Worker(URL.createObjectURL(new Blob([script], { type: 'text/javascript' })))
  onTestFinished(() => worker.terminate())
  // Otherwise the browser reports the error to the page, which fails the run.
  worker.addEventListener('error', event => event.preventDefault())
  const request = workerClient(worker, 'The worker stopped.')
  const crashed = { failure: { message: expect.stringMatching(/^The worker stopped\..*Out of memory/) } }

  expect(await request('first')).toEqual({ value: 'first' })
  // Both requests are posted before the error event can arrive, so the first event has to settle
  // the two together.
  expect(await Promise.all([request('crash'), request('crash')])).toEqual([crashed, crashed])
  expect(await request('later')).toEqual(crashed)
})
