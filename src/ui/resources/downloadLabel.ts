import {
  META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS,
  META_DATA_PACKAGE_NOT_DOWNLOADED,
  META_DATA_PACKAGE_UPLOAD_IN_PROGRESS,
  META_DATA_PACKAGE_UPLOADED_FAILURE,
} from '../../base/codes/downloadStates'
import type { IconName } from '../pictures/icons'

export interface CardDownload {
  /** One of `base/codes/downloadStates.ts`. */
  state: number
  /** Shown while the package downloads. */
  sizeInMb?: string | null
}

export interface DownloadLabel {
  text: string
  icon: IconName
  isRunning: boolean
  /** What a tap does, for screen readers, where the text does not say it. */
  hint?: string
}

/** What a card says about its download or upload; nothing once there is nothing to transfer. */
export function downloadLabel({ state, sizeInMb }: CardDownload): DownloadLabel | undefined {
  switch (state) {
    case META_DATA_PACKAGE_NOT_DOWNLOADED:
      return { text: 'Click to download', icon: 'download', isRunning: false }
    case META_DATA_PACKAGE_DOWNLOAD_IN_PROGRESS:
      return { text: sizeInMb ? `Downloading ${sizeInMb} MB` : 'Downloading...', icon: 'close', isRunning: true, hint: 'Cancel' }
    case META_DATA_PACKAGE_UPLOADED_FAILURE:
      return { text: 'Click to upload', icon: 'upload', isRunning: false }
    case META_DATA_PACKAGE_UPLOAD_IN_PROGRESS:
      return { text: 'Uploading...', icon: 'upload', isRunning: true }
    default:
      return undefined
  }
}
