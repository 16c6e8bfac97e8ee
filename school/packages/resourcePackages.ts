import type { PlacedResource } from '../world/resourceFiles'
import type { ZipContent } from '../zips'
import { plainPackages } from './plainPackages'

/** The default export of `<kind>Package.ts`: returns the files of a resource of that kind. */
type PackageBuilder = (placed: PlacedResource) => ZipContent | Promise<ZipContent>

const modules = import.meta.glob<PackageBuilder>('./*Package.ts', { eager: true, import: 'default' })
const plain: Record<string, PackageBuilder> = plainPackages

/** Returns the files of a resource, or undefined if it has none. */
export async function packageOf(placed: PlacedResource): Promise<ZipContent | undefined> {
  const { kind } = placed.resource
  return (modules[`./${kind}Package.ts`] ?? plain[kind])?.(placed)
}
