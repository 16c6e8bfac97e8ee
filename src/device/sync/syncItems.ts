import { isStorageFailure } from '../../base/sql/databaseAnswer'
import { NoConnection } from '../../base/wire/reply'
import { forEachConcurrently } from '../concurrency/forEachConcurrently'
import type { Item } from './items'
import type { SyncReply } from './replyReader'
import type { School } from './school'
import { AccountChanged, type Failure } from './syncFailures'

/** Lets the next items download while one is being stored. */
const CONCURRENCY = 3

/** An item's progress once it is downloaded, which takes most of its time. */
const FETCHED_PERCENT = 80

interface Listener {
  /** Receives an item's progress in percent. */
  onProgress(item: Item, percent: number): void
  /** Checks each reply before it is stored, and throws to refuse it. */
  check(reply: SyncReply): void
}

/**
 * Synchronises items, a few at a time. Each is stored in one transaction. An item that fails does not stop the others; returns all
 * that failed.
 */
export async function syncItems(items: readonly Item[], school: School, { onProgress, check }: Listener): Promise<Failure[]> {
  const failures: Failure[] = []
  await forEachConcurrently(CONCURRENCY, items, async item => {
    try {
      const reply = await school.ask(item, part => onProgress(item, part * FETCHED_PERCENT))
      check(reply)
      onProgress(item, FETCHED_PERCENT)
      await item.store(reply)
      onProgress(item, 100)
    } catch (error) {
      // Then none of the others can be stored either.
      if (error instanceof AccountChanged || isStorageFailure(error) || school.isStopped()) throw error
      failures.push({ item, error: error instanceof NoConnection ? error : withNameOf(item, error) })
    }
  })
  return failures
}

/** Adds the item's name for the error report. */
const withNameOf = ({ name, planClassId }: Item, error: unknown) => new Error([name, planClassId, error].join(' '), { cause: error })
