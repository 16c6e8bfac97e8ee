import { pathSegments } from '../../base/files/devicePath'
import { writeAtomically } from './atomicWrite'
import { createFile } from './newFile'
import { type Progress, receive } from './receive'
import { deleteIn, fileIn, folderIn } from './storedFiles'
import { unpack } from './unpack'

/** A zip to download and unpack. */
export interface Package {
  address: string
  /** Path on the device for the zip itself. */
  zip: string
  /** Whether the zip stays there. Most screens delete it themselves; the others would leave it for good. */
  keepsZip: boolean
  /** Folder on the device for what is in it. */
  folder: string
}

/** Answers with the paths of the files inside their folder. When it fails, everything on the device is as it was. */
export const fetchPackage = ({ address, zip, keepsZip, folder }: Package, signal: AbortSignal, tell: (progress: Progress) => void) =>
  writeAtomically(async parcel => {
    await receive(address, await createFile(parcel, zip), signal, tell)
    const unpacked = await folderIn(parcel, pathSegments(folder), { create: true })
    const files = await unpack(await fileIn(parcel, zip), unpacked, signal)
    if (!keepsZip) await deleteIn(parcel, zip)
    return files
  })
