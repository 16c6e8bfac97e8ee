import type { Outcome } from '../../base/sql/databaseAnswer'
import { type Answer, readReply, type SyncReply } from './replyReader'

// Parses synchronisation replies off the main thread, since they can hold thousands of rows.
let last: Promise<void> = Promise.resolve()

self.onmessage = ({ data }: MessageEvent<Answer>) => {
  last = last.then(async () => self.postMessage(await outcomeOf(data)))
}

const outcomeOf = (answer: Answer): Promise<Outcome<SyncReply>> =>
  readReply(answer).then(
    answer => ({ answer }),
    error => ({ failure: { message: String(error) } }),
  )
