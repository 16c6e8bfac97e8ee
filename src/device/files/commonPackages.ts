// Packages that many lessons or resources share. The school replaces one whenever it adds something.
import { DOWNLOAD_PATH, PREPACKAGE_SUPPORTING_FILES, SUPPORTING_ENTRIES } from '../../base/files/paths'
import { prePackagedAddress, reachableAddress } from '../../base/wire/serverAddress'
import { type StoredPackage, storedValue, storeValue } from '../storage/storedValues'
import { interruptedWritesRecovered } from './atomicWrite'
import { download } from './fileJobs'
import { type Progress, receive } from './receive'
import { contentRepository, downloadPathsOf } from './storagePaths'
import { areStored, isStored } from './storedFiles'

const LESSON_IMAGES = 'LessonImages.zip'
const SUPPORTING_FILES = 'Supporting Files.zip'

interface CommonPackage {
  fileName: string
  address: string
  /** The device folder into which it is unpacked. */
  folder: string
}

const running = new Map<string, Promise<void>>()

/** Brings a package as the school has it now. All that need it at the same time share one download: two would lock each other's files. */
export function fetchCommonPackage(wanted: CommonPackage, isSecondTry = false): Promise<void> {
  const { fileName } = wanted
  const end = running.get(fileName) ?? fetchAndNote(wanted, isSecondTry).finally(() => running.delete(fileName))
  running.set(fileName, end)
  return end
}

/** Downloads and unpacks a package, and notes which version it is. */
async function fetchAndNote({ fileName, address, folder }: CommonPackage, isSecondTry: boolean): Promise<void> {
  let last: Progress | undefined
  const { zip } = downloadPathsOf(DOWNLOAD_PATH, fileName)
  const onProgress = (progress: Progress) => {
    last = progress
  }
  await download({ address, zip, keepsZip: false, folder }, { onProgress })
  const { received = 0, total = 0, lastModified = '', tag = '' } = last ?? {}
  // A proxy may compress the package on its way, so that the length it sends differs from what arrives.
  const stored = { size: total || received, lastModified, tag, time: Date.now(), isSecondTry }
  storeValue('commonPackages', { ...storedValue('commonPackages'), [fileName]: stored })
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
  const time = () => storedValue('commonPackages')?.[LESSON_IMAGES]?.time
  const timeBefore = time()
  return inBackground(async () => {
    // The picture may have come with a refresh that was under way.
    if (time() === timeBefore) await refresh(LESSON_IMAGES, '/LessonImages', { isIncomplete: true })
  })
}

let supportingFiles: Promise<void> | undefined

/** Brings the supporting files unless the device has them. A chapter's activities, which all need them, share the check too. */
export function completeSupportingFiles(): Promise<void> {
  supportingFiles ??= fetchMissingSupportingFiles().finally(() => {
    supportingFiles = undefined
  })
  return supportingFiles
}

async function fetchMissingSupportingFiles(): Promise<void> {
  await interruptedWritesRecovered()
  if (await areStored(SUPPORTING_ENTRIES.map(entry => `${contentRepository()}/${entry}`))) return
  await refresh(SUPPORTING_FILES, '', { isIncomplete: true })
}

async function refresh(fileName: string, folderInside: string, { isIncomplete = false } = {}): Promise<void> {
  const address = reachableAddress(prePackagedAddress() + fileName)
  const known = storedValue('commonPackages')?.[fileName]
  const isUnchanged = known !== undefined && isSameVersion(known, await versionAtSchool(address), Date.now())
  if (isUnchanged && (!isIncomplete || known.isSecondTry)) return
  await fetchCommonPackage({ fileName, address, folder: contentRepository() + folderInside }, isUnchanged)
}

/** How long a package counts as the same if its server does not say which version it has. */
const UNKNOWN_VERSION_MS = 7 * 24 * 60 * 60_000

/**
 * Whether the school still has the version that is stored. The size tells best. Without one, as behind a proxy that compresses, the
 * server's date or tag has to do.
 */
export function isSameVersion(stored: StoredPackage, sent: Version, now: number): boolean {
  if (sent.total) return sent.total === stored.size
  if (sent.lastModified && stored.lastModified) return sent.lastModified === stored.lastModified
  if (sent.tag && stored.tag) return sent.tag === stored.tag
  return Math.abs(now - (stored.time ?? 0)) < UNKNOWN_VERSION_MS
}

type Version = Omit<Progress, 'received'>

/** Begins the download, and stops when the server has said which version it has. */
async function versionAtSchool(address: string): Promise<Version> {
  const stop = new AbortController()
  let version: Version | undefined
  const onProgress = (progress: Progress) => {
    version = progress
    stop.abort()
  }
  const end = receive(address, { write() {}, close() {} }, stop.signal, onProgress)
  await end.catch(error => {
    if (!version) throw error
  })
  if (!version) throw new Error('The package is empty.')
  return version
}
