import type { PlacedResource } from '../world/resourceFiles'
import type { ZipContent } from '../zips'

/** The default export of `<kind>Package.ts`: returns the files of a resource of that kind. */
export type PackageBuilder = (placed: PlacedResource) => ZipContent | Promise<ZipContent>

const builders = import.meta.glob<PackageBuilder>('./*Package.ts', { eager: true, import: 'default' })

/** Returns the files of a resource, or undefined if it has none. */
export const packageOf = async (placed: PlacedResource) => builders[`./${placed.resource.kind}Package.ts`]?.(placed)
