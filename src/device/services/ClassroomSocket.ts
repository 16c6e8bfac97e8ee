/*
 * Connects the pages with the classroom socket. The connection and its state belong to the
 * classroom module; the services here only unpack the argument arrays and give them names, so
 * nothing is remembered between calls.
 */
import type { Services } from '../../plugin/services'
import { connectionState, enterClassroom, register, retryConnection, sendEnding, sendMessage } from '../socket/classroom'

export const dynamicSocketConnection: Services['dynamicSocketConnection'] = {
  dynamicSocketConnection: ([serverHost]) => enterClassroom(serverHost),
  retryConnection: async () => retryConnection(),
}

export const BindUniqIdToSocket: Services['BindUniqIdToSocket'] = {
  // The ids of lesson plan and schedule may be left out, and then count as empty texts.
  BindUniqIdToSocket: async ([businessIdentifier, userId, lessonPlanAssetId = '', scheduleDetailId = '']) =>
    register({ businessIdentifier, userId, lessonPlanAssetId, scheduleDetailId }),
}

export const GetSocketServerConnectionStatus: Services['GetSocketServerConnectionStatus'] = {
  GetSocketServerConnectionStatus: async () => connectionState(),
}

export const SendSocketMessage: Services['SendSocketMessage'] = {
  SendMessage: async ([message]) => sendMessage(message),
  SendEnding: ([message]) => sendEnding(message),
}
