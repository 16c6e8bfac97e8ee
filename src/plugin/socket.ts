import { isIos } from '../base/settings/settings'
import { store } from '../base/store/store'
import { native } from './bridge'

export type ConnectionState = 'Connected' | 'Connecting' | 'Disconnected'

interface DynamicSocketConnection {
  /** Connects to the live classroom. A lost connection comes back by itself, also where the first attempt failed. */
  dynamicSocketConnection(args: [serverHost: string]): Promise<void>
}

export interface BindUniqIdToSocket {
  BindUniqIdToSocket(
    args: [businessIdentifier: string, userId: string, lessonPlanAssetId?: string, scheduleDetailId?: string, clientId?: string],
  ): Promise<void>
}

export interface GetSocketServerConnectionStatus {
  GetSocketServerConnectionStatus(args: []): Promise<ConnectionState>
}

export interface SendSocketMessage {
  SendMessage(args: [message: string]): Promise<void>
}

declare module './services' {
  interface Services {
    BindUniqIdToSocket: BindUniqIdToSocket
    dynamicSocketConnection: DynamicSocketConnection
    GetSocketServerConnectionStatus: GetSocketServerConnectionStatus
    SendSocketMessage: SendSocketMessage
  }
}

export const dynamicSocketConnection = (serverHost: string) => native('dynamicSocketConnection', 'dynamicSocketConnection', [serverHost])

interface Period {
  lessonPlanAssetId: string
  scheduleDetailId: string
}

/**
 * Makes the teacher known to the live class of a section, and which period it has. The classroom's answer comes as
 * "RegistrationStatus" to `onDataSent`. iOS names its connection where Android names the teacher.
 */
export function BindUniqIdToSocket(businessIdentifier: string, userId: string, period?: Period): Promise<void> {
  const clientId = store.get('clientId')
  if (!period) return native('BindUniqIdToSocket', 'BindUniqIdToSocket', [businessIdentifier, isIos() ? clientId : userId])
  const { lessonPlanAssetId, scheduleDetailId } = period
  return native(
    'BindUniqIdToSocket',
    'BindUniqIdToSocket',
    isIos()
      ? [businessIdentifier, userId, lessonPlanAssetId, scheduleDetailId, clientId]
      : [businessIdentifier, userId, lessonPlanAssetId, scheduleDetailId],
  )
}

export const GetSocketServerConnectionStatus = () => native('GetSocketServerConnectionStatus', 'GetSocketServerConnectionStatus', [])

/** Resolves when the message is on its way; what becomes of it, later messages tell. */
export const SendSocketMessage = (message: { action: string }) => native('SendSocketMessage', 'SendMessage', [JSON.stringify(message)])
