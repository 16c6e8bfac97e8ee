/*
 * Passes the tracking calls of a playing book to its run, which `current` holds for the whole
 * module. `initResourceParams` has to come first: calls that go through `run()` reject until it
 * has resolved.
 */
import type { Services } from '../../plugin/services'
import { type BookRun, startBookRun } from '../books/bookRun'
import { batched } from '../concurrency/batched'
import { callScreen } from '../shell/screens'

let current: BookRun | undefined

function run(): BookRun {
  if (!current) throw new Error('No book is playing.')
  return current
}

// biome-ignore lint/suspicious/noConsole: the trace is for authors of content, and hidden at the console's default level
const writeTrace = batched<string>(lines => console.debug(lines.join('\n')))

export const JCommunicatorPlugin: Services['JCommunicatorPlugin'] = {
  async initResourceParams([userID = '', , assetID = '']) {
    // Cleared before the wait, so that a call made meanwhile, or after a failed start, rejects
    // instead of writing to the previous book.
    current = undefined
    current = await startBookRun(userID, assetID)
    return current.title
  },
  async loadUserTrackData() {
    const record = await run().savedRecord()
    return record ? JSON.stringify(record) : ''
  },
  init: async () => void run(),
  getSco: async ([element]) => run().get(element),
  setSco: async ([element, value]) => run().set(element, value),
  setScoAsComplete: async ([, status]) => run().set('cmi.core.lesson_status', status),
  commit: async () => run().commit(),
  finish: async () => run().commit(),
  insertSessionData: async () => run().commit(),
  onBack: async () => callScreen('onBackKey'),
  log: ([, text]) => writeTrace(text),
}
