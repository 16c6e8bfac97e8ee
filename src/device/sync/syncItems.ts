import { forEachConcurrently } from '../concurrency/forEachConcurrently'
import type { Item } from './items'
import type { SyncReply } from './replyReader'
import type { School } from './school'
import { AccountChanged, NoConnection } from './syncFailures'

/** While one item is stored, the next are on their way. */
const LANES = 3

/** Of the work for an item, in percent: most of the time goes into the way. */
const FETCHED = 80

interface Listener {
  /** How far an item has come, in percent. */
  tell(item: Item, percent: number): void
  /** Looks at every answer before it is stored, and may refuse it. */
  check(reply: SyncReply): void
}

/** Brings items up to date, a few at a time. Each is stored as a whole or not at all. */
export const syncItems = (items: readonly Item[], school: School, { tell, check }: Listener) =>
  forEachConcurrently(LANES, items, async item => {
    try {
      const reply = await school.ask(item, part => tell(item, part * FETCHED))
      check(reply)
      tell(item, FETCHED)
      await item.store(reply)
      tell(item, 100)
    } catch (error) {
      // The log of an error report names what it was about.
      throw isExpected(error) ? error : new Error([item.name, item.planClassId, error].join(' '), { cause: error })
    }
  })

const isExpected = (error: unknown) => error instanceof AccountChanged || error instanceof NoConnection
