// Packages that many lessons or resources share. The school replaces one whenever it adds something, and only the size tells.
import { DOWNLOAD_PATH, PREPACKAGE_SUPPORTING_FILES } from '../../base/files/paths'
import { prePackagedAddress, reachableAddress } from '../../base/wire/serverAddress'
import { storedValue, storeValue } from '../storage/storedValues'
import { download } from './fileJobs'
import { type Progress, receive } from './receive'
import { contentRepository, downloadPathsOf } from './storagePaths'
import { isStored } from './storedFiles'

const LESSON_IMAGES = 'LessonImages.zip'
const SUPPORTING_FILES = 'Supporting Files.zip'

interface CommonPackage {
  fileName: string
  address: string
  /** The device folder into which it is unpacked. */
  folder: string
}

/** Downloads and unpacks a package, and notes its size. */
export async function fetchCommonPackage({ fileName, address, folder }: CommonPackage, isSecondTry = false): Promise<void> {
  let size = 0
  const { zip } = downloadPathsOf(DOWNLOAD_PATH, fileName)
  const onProgress = ({ received }: Progress) => {
    size = received
  }
  await download({ address, zip, keepsZip: false, folder }, { onProgress })
  storeValue('commonPackages', { ...storedValue('commonPackages'), [fileName]: { size, isSecondTry } })
}

let lastRun: Promise<void> = Promise.resolve()

/** One run at a time. Never rejects: the next synchronisation tries again. */
function inBackground(work: () => Promise<void>): Promise<void> {
  lastRun = lastRun.then(work).catch(error => console.info('A common package stays as it is:', error))
  return lastRun
}

/** Brings the lesson images, and the supporting files if they have been needed before, unless the device has the school's present ones. */
export const refreshCommonPackages = () =>
  Promise.all([
    inBackground(() => refresh(LESSON_IMAGES, '/LessonImages')),
    inBackground(async () => {
      if (await isStored(`${contentRepository()}/${PREPACKAGE_SUPPORTING_FILES}`)) await refresh(SUPPORTING_FILES, '')
    }),
  ])

/** Brings the lesson images for a lesson that misses one. If the school's package lacks it too, a second try is the last. */
export function completeLessonImages(): Promise<void> {
  const size = () => storedValue('commonPackages')?.[LESSON_IMAGES]?.size
  const sizeBefore = size()
  return inBackground(async () => {
    // The picture may have come with a refresh that was under way.
    if (size() === sizeBefore) await refresh(LESSON_IMAGES, '/LessonImages', { isIncomplete: true })
  })
}

async function refresh(fileName: string, folderInside: string, { isIncomplete = false } = {}): Promise<void> {
  const address = reachableAddress(prePackagedAddress() + fileName)
  const known = storedValue('commonPackages')?.[fileName]
  const isUnchanged = known !== undefined && known.size === (await sizeAtSchool(address))
  if (isUnchanged && (!isIncomplete || known.isSecondTry)) return
  await fetchCommonPackage({ fileName, address, folder: contentRepository() + folderInside }, isUnchanged)
}

/** Begins the download, and stops when its length is known. */
async function sizeAtSchool(address: string): Promise<number | undefined> {
  const stop = new AbortController()
  let size: number | undefined
  const onProgress = ({ total }: Progress) => {
    size = total
    stop.abort()
  }
  await receive(address, { write() {}, close() {} }, stop.signal, onProgress).catch(error => {
    if (size === undefined) throw error
  })
  return size
}
