import { zip } from '../soap/replies'
import type { Xml } from '../soap/xml'
import type { ZipContent } from '../zips'

/** The elements of one asset, and the files that they name. */
export interface PackedAsset {
  elements: Xml
  files: ZipContent
}

type Packer = (assetId: string, scheduleUserId: string) => PackedAsset | undefined | Promise<PackedAsset | undefined>

/** Zips the requested assets, each for the schedule user at the same place in the list. Unknown assets are left out. */
export async function zipOfAssets(assetIds: string, scheduleUserIds: string, pack: Packer, wrap: (elements: Xml[]) => Xml) {
  const users = scheduleUserIds.split(',')
  const packed = await Promise.all(assetIds.split(',').map((assetId, index) => pack(assetId, users[index] || '0')))
  const known = packed.filter(asset => asset !== undefined)
  return zip(wrap(known.map(({ elements }) => elements)), Object.assign({}, ...known.map(({ files }) => files)))
}
