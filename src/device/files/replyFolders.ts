import { pathSegments } from '../../base/files/devicePath'
import { DOWNLOAD_PATH } from '../../base/files/paths'
import { interruptedWritesRecovered } from './atomicWrite'
import { CHOSEN, downloadPathsOf, extractedFolder, lessonFolders, periodFolder, periodsFolder } from './storagePaths'
import { deleteStored, folderIn, isMissing, storageFolder } from './storedFiles'

/** The names of the folders into which replies were unpacked. */
export const listReplyFolders = async () => (await namesIn(extractedFolder())).filter(name => name !== CHOSEN)

/** Deletes the folders of all periods except those that were downloaded under these request keys. */
export async function deletePeriodFoldersExcept(keys: readonly string[]): Promise<void> {
  for (const lessonFolder of lessonFolders) {
    const pathOf = (key: string) => periodFolder(lessonFolder, key)
    const kept = keys.map(pathOf)
    for (const path of (await namesIn(periodsFolder(lessonFolder))).map(pathOf)) if (!kept.includes(path)) await deleteStored(path)
  }
}

async function namesIn(path: string): Promise<string[]> {
  await interruptedWritesRecovered()
  const names = []
  try {
    const folder = await folderIn(await storageFolder('files'), pathSegments(path))
    for await (const name of folder.keys()) names.push(name)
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
