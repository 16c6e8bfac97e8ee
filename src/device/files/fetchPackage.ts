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
  /** Whether to keep the zip after unpacking, for callers that delete it themselves. */
  keepsZip: boolean
  /** Device folder to unpack into. */
  folder: string
}

/** Downloads and unpacks a zip atomically. Returns the paths of its files, relative to `folder`. */
export const fetchPackage = ({ address, zip, keepsZip, folder }: Package, signal: AbortSignal, onProgress: (progress: Progress) => void) =>
  writeAtomically(async staging => {
    await receive(address, await createFile(staging, zip), signal, onProgress)
    const unpacked = await folderIn(staging, pathSegments(folder), { create: true })
    const files = await unpack(await fileIn(staging, zip), unpacked, signal)
    if (!keepsZip) await deleteIn(staging, zip)
    return files
  })
