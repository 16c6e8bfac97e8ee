import {
  type DateRange,
  iterateDeleteNotification,
  refreshBadge,
  sendNotificationWsRequest,
} from '../../../flows/notifications/notificationRequests'
import { clearNotifications, type StoredNotification, selectNotifications } from '../../../flows/notifications/storedNotifications'

const PAGE_SIZE = 10

/** The notifications of one date range, loaded page by page. Loads and deletions run in turn, so no page overtakes another. */
export class NotificationPages {
  /** As the school counted them for the whole range. */
  counts = { total: 0, unread: 0 }
  /** The outcome of the last request for a page; "loading" before the first. */
  state: 'loading' | 'loaded' | 'failed' = 'loading'
  #entries = new Map<string, StoredNotification>()
  #storedPages = 0
  #queue: Promise<unknown> = Promise.resolve()
  #isNextPageQueued = false
  #range: DateRange
  readonly #onChange: () => void

  constructor(range: DateRange, onChange: () => void) {
    this.#range = range
    this.#onChange = onChange
  }

  /** The range that the list shows. */
  get range(): DateRange {
    return this.#range
  }

  get notifications(): StoredNotification[] {
    return [...this.#entries.values()]
  }

  get hasMore(): boolean {
    return this.counts.total > this.#storedPages * PAGE_SIZE
  }

  /** Discards what is stored, and loads the first page of a range. */
  showRange = (range = this.#range) =>
    this.#inTurn(async () => {
      await clearNotifications()
      this.#range = range
      this.#entries.clear()
      this.#storedPages = 0
      this.counts = { total: 0, unread: 0 }
      await this.#load(1, PAGE_SIZE)
    })

  async loadNextPage(): Promise<void> {
    if (this.#isNextPageQueued) return
    this.#isNextPageQueued = true
    await this.#inTurn(async () => {
      if (this.hasMore) await this.#load(this.#storedPages + 1, PAGE_SIZE)
    }).finally(() => {
      this.#isNextPageQueued = false
    })
    // The end of the list may still be in sight, and each drawing reports that.
    this.#onChange()
  }

  /** Deletes one notification after another until one fails, and returns whether all are gone. */
  delete = (notifications: readonly StoredNotification[]) =>
    this.#inTurn(async () => {
      let deleted = 0
      for (const notification of notifications) {
        if (!(await iterateDeleteNotification(notification))) break
        deleted += 1
      }
      if (deleted) await this.#fillGaps()
      return deleted === notifications.length
    })

  /** Reads one notification again, which may have been marked as read. */
  async refresh({ id }: StoredNotification): Promise<void> {
    await this.#read([id])
    this.#onChange()
  }

  /** Later notifications have moved up into the loaded pages, so these are fetched again as one. */
  async #fillGaps(): Promise<void> {
    const covered = Math.max(this.#storedPages, 1) * PAGE_SIZE
    this.#entries.clear()
    this.counts = { total: 0, unread: 0 }
    await this.#read()
    // Should the request fail, the next one goes on after the last page that is still whole.
    this.#storedPages = Math.floor(this.#entries.size / PAGE_SIZE)
    await this.#load(1, covered)
  }

  async #load(pageNumber: number, pageSize: number): Promise<void> {
    const ids = await sendNotificationWsRequest(this.#range, pageNumber, pageSize)
    if (ids) {
      await this.#read(ids)
      this.#storedPages = (pageNumber * pageSize) / PAGE_SIZE
    }
    this.state = ids ? 'loaded' : 'failed'
    this.#onChange()
    if (ids) await refreshBadge()
  }

  /** Reads only the rows that changed, which keeps a long list quick. */
  async #read(ids?: readonly string[]): Promise<void> {
    for (const notification of await selectNotifications(ids)) {
      this.#entries.set(notification.id, notification)
      this.counts = notification.range
    }
  }

  #inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const result = this.#queue.then(work)
    this.#queue = result.catch(() => {})
    return result
  }
}
