import { isIos } from '../base/settings/settings'
import { native } from './bridge'
import { alertedFailure } from './dialogs'

/** The built-in viewer. Its operations resolve when the teacher closes it. */
interface OpenHtmlIFile {
  openHtmlIFile(args: AndroidContent | IosContent): Promise<UsageReport>
  OpenARFile(args: [description: string]): Promise<void>
}

/** The viewer on iOS for everything but web pages. */
interface ResourceLauncher {
  launchResource(args: IosContent): Promise<UsageReport>
}

export interface Decryption {
  /** Returns the path of a decrypted copy. */
  Decryption(args: [path: string, repositoryPath: string, chapterFolder: string, workbookType: string]): Promise<string>
}

interface OpenDoc {
  openDoc(args: [address: string, type: string, isLocal: true]): Promise<void>
}

interface MediaPlayer {
  playAudio(args: [address: string, isLocal: true]): Promise<void>
  playVideo(args: [address: string, isLocal: true]): Promise<void>
}

interface FileViewers {
  pdfPlay(args: [address: string]): Promise<void>
  playVideoFile(args: [address: string]): Promise<void>
  openImage(args: [address: string]): Promise<void>
}

declare module './services' {
  interface DownloaderService extends FileViewers {}
  interface Services {
    Decryption: Decryption
    MediaPlayer: MediaPlayer
    OpenDoc: OpenDoc
    openHtmlIFile: OpenHtmlIFile
    ResourceLauncher: ResourceLauncher
  }
}

type AndroidContent = readonly [path: string, extension: string, userId: string, scheduleUserId: string, assetId: string, name: string]
export type IosContent = readonly [
  path: string,
  userId: string,
  scheduleUserId: string,
  assetId: string,
  place: 'FileNotInsideBundle',
  name: string,
]

/** When the content was opened and closed. */
export interface UsageReport {
  userID: string
  suID: string
  assetID: string
  TrackingHistory: { trackingStartTime: string; trackingEndTime: string }[]
}

export interface Content {
  path: string
  /** Including the dot. */
  extension: string
  userId: string
  scheduleUserId: string
  assetId: string
  name: string
}

// If a file cannot be opened, the functions below show an alert and reject with a `ShownFailure`.

/** Shows a device file until the teacher closes it, and returns when it was opened and closed. */
export function openHtmlIFile({ path, extension, userId, scheduleUserId, assetId, name }: Content): Promise<UsageReport> {
  if (!isIos()) return alertOnFailure(native('openHtmlIFile', 'openHtmlIFile', [path, extension, userId, scheduleUserId, assetId, name]))
  const content: IosContent = [path, userId, scheduleUserId, assetId, 'FileNotInsideBundle', name]
  return alertOnFailure(
    /^\.html?$/i.test(extension)
      ? native('openHtmlIFile', 'openHtmlIFile', content)
      : native('ResourceLauncher', 'launchResource', content),
  )
}

export const openARFile = (description: object) => alertOnFailure(native('openHtmlIFile', 'OpenARFile', [JSON.stringify(description)]))

/** Returns the path of a decrypted copy of a protected file. `chapterFolder` is needed for e-books only. */
export const Decryption = (path: string, repositoryPath: string, chapterFolder = '', workbookType = '') =>
  alertOnFailure(native('Decryption', 'Decryption', [path, repositoryPath, chapterFolder, workbookType]))

export const openDoc = (path: string, type: string) => alertOnFailure(native('OpenDoc', 'openDoc', [`file://${path}`, type, true]))
export const playAudio = (path: string) => alertOnFailure(native('MediaPlayer', 'playAudio', [`file://${path}`, true]))
export const playVideo = (path: string) => alertOnFailure(native('MediaPlayer', 'playVideo', [`file://${path}`, true]))

/** Not used by the app. */
export const pdfPlay = (address: string) => alertOnFailure(native('Downloader', 'pdfPlay', [address]))

/** Not used by the app. */
export const playVideoFile = (address: string) => alertOnFailure(native('Downloader', 'playVideoFile', [address]))

/** Not used by the app. */
export const openImage = (address: string) => alertOnFailure(native('Downloader', 'openImage', [address]))

const alertOnFailure = <Answer>(opening: Promise<Answer>) =>
  opening.catch(async ({ message }: Error) => {
    throw await alertedFailure(message)
  })
