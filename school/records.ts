import type { World } from './world/world'

/** What one visitor has changed at the school, by the name given to `visitorRecord`. */
export type Records = Map<string, unknown>

/**
 * Declares mutable state that the school keeps for each visitor, and returns its accessor. `seed` runs on a visitor's
 * first access. The name must be unique: by it the state survives a reload of the school's code.
 */
export const visitorRecord =
  <State extends object>(name: string, seed: (world: World) => State) =>
  ({ records, world }: { records: Records; world: World }): State => {
    if (!records.has(name)) records.set(name, seed(world))
    return records.get(name) as State
  }
