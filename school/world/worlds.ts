/*
 * Finds a world by its name, and throws an error that lists the known names for any other.
 */
import { demoWorld } from './demo'
import { largeWorld } from './large'
import type { World } from './world'

/**
 * Functions, so that `largeWorld` runs only when its name is asked for.
 */
const worlds: Record<string, () => World> = { demo: () => demoWorld, large: largeWorld }

export function worldNamed(name: string): World {
  const make = worlds[name]
  if (!make) throw new Error(`The school knows no world "${name}", only: ${Object.keys(worlds).join(', ')}`)
  return make()
}
