import { isIos } from '../base/settings/settings'
import { native } from './bridge'
import { alertedFailure } from './dialogs'

/** The app's own viewer. It answers when the teacher has closed it. */
interface OpenHtmlIFile {
  openHtmlIFile(args: AndroidContent | IosContent): Promise<UsageReport>
  OpenARFile(args: [description: string]): Promise<void>
}

/** The viewer on iOS for everything but web pages. */
interface ResourceLauncher {
  launchResource(args: IosContent): Promise<UsageReport>
}

export interface Decryption {
  /** Answers with the path of a readable copy. */
  Decryption(args: [path: string, repositoryPath: string, chapterFolder: string, workbookType: string]): Promise<string>
}

interface OpenDoc {
  openDoc(args: [address: string, type: string, isLocal: true]): Promise<void>
}

interface MediaPlayer {
  playAudio(args: [address: string, isLocal: true]): Promise<void>
  playVideo(args: [address: string, isLocal: true]): Promise<void>
}

declare module './services' {
  interface Services {
    Decryption: Decryption
    MediaPlayer: MediaPlayer
    OpenDoc: OpenDoc
    openHtmlIFile: OpenHtmlIFile
    ResourceLauncher: ResourceLauncher
  }
}

type AndroidContent = readonly [path: string, extension: string, userId: string, scheduleUserId: string, assetId: string, name: string]
type IosContent = readonly [path: string, userId: string, scheduleUserId: string, assetId: string, place: 'FileNotInsideBundle']

/** From when to when the content was open. */
export interface UsageReport {
  userID: string
  suID: string
  assetID: string
  TrackingHistory: { trackingStartTime: string; trackingEndTime: string }[]
}

export interface Content {
  path: string
  /** With its dot. */
  extension: string
  userId: string
  scheduleUserId: string
  assetId: string
  name: string
}

// Where one of these cannot open its file, the teacher has read so, and the step that waits for it ends.

/** Shows a file of the device until the teacher closes it, and answers for how long it was open. */
export function openHtmlIFile({ path, extension, userId, scheduleUserId, assetId, name }: Content): Promise<UsageReport> {
  if (!isIos()) return opened(native('openHtmlIFile', 'openHtmlIFile', [path, extension, userId, scheduleUserId, assetId, name]))
  const content: IosContent = [path, userId, scheduleUserId, assetId, 'FileNotInsideBundle']
  return opened(
    /^\.html?$/i.test(extension)
      ? native('openHtmlIFile', 'openHtmlIFile', content)
      : native('ResourceLauncher', 'launchResource', content),
  )
}

export const openARFile = (description: object) => opened(native('openHtmlIFile', 'OpenARFile', [JSON.stringify(description)]))

/** Finds a readable copy of a protected file. The chapter's folder is wanted for e-books only. */
export const Decryption = (path: string, repositoryPath: string, chapterFolder = '', workbookType = '') =>
  opened(native('Decryption', 'Decryption', [path, repositoryPath, chapterFolder, workbookType]))

export const openDoc = (path: string, type: string) => opened(native('OpenDoc', 'openDoc', [`file://${path}`, type, true]))
export const playAudio = (path: string) => opened(native('MediaPlayer', 'playAudio', [`file://${path}`, true]))
export const playVideo = (path: string) => opened(native('MediaPlayer', 'playVideo', [`file://${path}`, true]))

const opened = <Answer>(opening: Promise<Answer>) =>
  opening.catch(async ({ message }: Error) => {
    throw await alertedFailure(message)
  })
