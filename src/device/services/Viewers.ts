/*
 * Opens files in the app's viewer and, for content, answers with a usage report. `openHtmlIFile`
 * and `launchResource` receive similar values in different orders and meet in `show`, which reads
 * the clock before and after `openFile`. Documents, audio and video go straight to `openFile`,
 * without a name or a report.
 */
import { ENCRYPTED_CONTENT_PLAY_FAILED } from '../../base/text/messages'
import { DATE_TIME_FRMT_CONTENT_USAGE } from '../../base/time/dateFormats'
import { formatDeviceDate } from '../../base/time/dates'
import type { Services } from '../../plugin/services'
import type { IosContent, UsageReport } from '../../plugin/viewers'
import { canBeOpened } from '../files/findStoredFile'
import { openFile } from '../viewers/openFile'

const now = () => formatDeviceDate(new Date(), DATE_TIME_FRMT_CONTENT_USAGE)

interface Content {
  path: string
  name?: string
  userId: string
  scheduleUserId: string
  assetId: string
}

async function show({ path, name = '', userId, scheduleUserId, assetId }: Content): Promise<UsageReport> {
  const trackingStartTime = now()
  await openFile(path, name)
  // The end time is read once this resolves, so the order of these lines matters. If it rejects,
  // the caller gets the error and no report.
  const TrackingHistory = [{ trackingStartTime, trackingEndTime: now() }]
  return { userID: userId, suID: scheduleUserId, assetID: assetId, TrackingHistory }
}

/**
 * Position 4 tells the two orders apart. From iOS it holds this marker, between the asset and the
 * name; otherwise an unused second value moves the asset there.
 */
const isFromIos = (args: readonly string[]): args is IosContent => args[4] === 'FileNotInsideBundle'

export const openHtmlIFile: Services['openHtmlIFile'] = {
  openHtmlIFile(args) {
    if (isFromIos(args)) return ResourceLauncher.launchResource(args)
    const [path, , userId, scheduleUserId, assetId, name] = args
    return show({ path, name, userId, scheduleUserId, assetId })
  },
  // No browser supports augmented reality on every phone.
  async OpenARFile() {
    throw new Error(ENCRYPTED_CONTENT_PLAY_FAILED)
  },
}

export const ResourceLauncher: Services['ResourceLauncher'] = {
  launchResource: ([path, userId, scheduleUserId, assetId, , name]) => show({ path, name, userId, scheduleUserId, assetId }),
}

export const Decryption: Services['Decryption'] = {
  // Downloads are kept in the browser's own storage, which other apps cannot read, so they are never encrypted.
  async Decryption([path]) {
    if (!(await canBeOpened(path))) throw new Error(ENCRYPTED_CONTENT_PLAY_FAILED)
    return path
  },
}

export const openInViewer = ([address]: readonly [string, ...unknown[]]) => openFile(address, '')

export const OpenDoc: Services['OpenDoc'] = { openDoc: openInViewer }
export const MediaPlayer: Services['MediaPlayer'] = { playAudio: openInViewer, playVideo: openInViewer }
