import { pathSegments } from '../../base/files/devicePath'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { interruptedWritesRecovered } from './atomicWrite'
import { CHOSEN, downloadPathsOf, extractedFolder } from './storagePaths'
import { deleteStored, folderIn, isMissing, storageFolder } from './storedFiles'

/** The names of the folders into which replies were unpacked. */
export async function listReplyFolders(): Promise<string[]> {
  await interruptedWritesRecovered()
  const names = []
  try {
    const extracted = await folderIn(await storageFolder('files'), pathSegments(extractedFolder()))
    for await (const name of extracted.keys()) if (name !== CHOSEN) names.push(name)
  } catch (error) {
    if (!isMissing(error)) throw error
  }
  return names
}

/** Deletes the folder of a reply, and its zip if that is still there. */
export async function deleteReplyFolder(name: string): Promise<void> {
  const { zip, extracted } = downloadPathsOf(DOWNLOAD_PATH, `${name}.zip`)
  if (pathSegments(extracted).at(-1) === CHOSEN) throw new Error(`Not the folder of a reply: ${name}`)
  await deleteStored(zip)
  await deleteStored(extracted)
}
