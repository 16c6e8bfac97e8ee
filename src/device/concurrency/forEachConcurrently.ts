/**
 * Runs `work` on the items, at most `concurrency` at a time. After a failure no new item starts; it rejects once the
 * running ones have finished.
 */
export async function forEachConcurrently<Item>(
  concurrency: number,
  items: readonly Item[],
  work: (item: Item) => Promise<void>,
): Promise<void> {
  const waiting = [...items]
  const runNext = async () => {
    for (let item = waiting.shift(); item !== undefined; item = waiting.shift()) {
      await work(item).catch(error => {
        waiting.length = 0
        throw error
      })
    }
  }
  const results = await Promise.allSettled(Array.from({ length: concurrency }, runNext))
  for (const result of results) if (result.status === 'rejected') throw result.reason
}
