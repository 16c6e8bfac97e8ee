/**
 * Returns a function that collects items and passes all those of one synchronous run to `handle` together, right after that
 * run. Each call settles with its batch.
 */
export function batched<Item>(handle: (items: Item[]) => unknown): (item: Item) => Promise<void> {
  let items: Item[] = []
  let handled: Promise<void>

  async function handleBatch(): Promise<void> {
    const batch = items
    items = []
    await handle(batch)
  }

  return item => {
    if (items.push(item) === 1) handled = Promise.resolve().then(handleBatch)
    return handled
  }
}
