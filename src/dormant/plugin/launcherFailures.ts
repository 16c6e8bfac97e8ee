import { messageOf } from '../../base/failure'
import {
  COURSEBROWSING_FILE_NOT_EXIST,
  COURSEBROWSING_INSTALL_MP_AUDIO,
  COURSEBROWSING_INSTALL_MP_VIDEO,
  COURSEBROWSING_INSTALL_THINKFREE_DOC,
} from '../../base/text/messages'
import { CustomMessage } from '../../plugin/toast'

// Toasts for the errors of launchers that hand a file to another app. The built-in viewers show their own alert.

const failureToasts = (noAppMessage: string) => (error: unknown) => {
  if (messageOf(error).includes('ActivityNotFoundException')) CustomMessage(noAppMessage)
  if (messageOf(error).includes('FileDoesNotExists')) CustomMessage(COURSEBROWSING_FILE_NOT_EXIST)
}

export const failureCallbackWordDoc = failureToasts(COURSEBROWSING_INSTALL_THINKFREE_DOC)
export const failureCallbackVideo = failureToasts(COURSEBROWSING_INSTALL_MP_VIDEO)
export const failureCallbackAudio = failureToasts(COURSEBROWSING_INSTALL_MP_AUDIO)
