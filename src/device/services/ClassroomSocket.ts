import type { Services } from '../../plugin/services'
import { checkConnection, enterClassroom, register, sendEnding, sendMessage } from '../socket/classroom'

export const dynamicSocketConnection: Services['dynamicSocketConnection'] = {
  dynamicSocketConnection: ([serverHost]) => enterClassroom(serverHost),
}

export const BindUniqIdToSocket: Services['BindUniqIdToSocket'] = {
  BindUniqIdToSocket: async ([businessIdentifier, userId, lessonPlanAssetId = '', scheduleDetailId = '']) =>
    register({ businessIdentifier, userId, lessonPlanAssetId, scheduleDetailId }),
}

export const GetSocketServerConnectionStatus: Services['GetSocketServerConnectionStatus'] = {
  GetSocketServerConnectionStatus: async () => checkConnection(),
}

export const SendSocketMessage: Services['SendSocketMessage'] = {
  SendMessage: async ([message]) => sendMessage(message),
  SendEnding: ([message]) => sendEnding(message),
}
